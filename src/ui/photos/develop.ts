import { asJpeg } from '@/platform/asJpeg';
import type { PhotoFile } from '@/platform/photoFile';
import { smallerVideo } from '@/platform/smallerVideo';
import type { VideoShape } from '@/platform/videoShape';
import { mediaName } from './mediaName';

let last: Promise<unknown> = Promise.resolve();

/** One after another: each takes a phone a while, and much of its memory. */
function inTurn<Made>(make: () => Promise<Made>): Promise<Made> {
  const made = last.then(make);
  last = made.catch(() => {});
  return made;
}

/** A picked photo as it's sent: smaller, and such that anybody can show it. */
export const develop = <Photo extends PhotoFile & { name: string }>(photo: Photo): Promise<Photo> =>
  inTurn(async () => {
    const { uri, type } = await asJpeg(photo, 0.9);
    return { ...photo, uri, type, name: mediaName({ fileName: photo.name, mimeType: type }, 0) };
  });

/** Fails when the phone can't. */
export const shrink = (video: { uri: string; name: string }, shape: VideoShape) =>
  inTurn(async () => ({
    uri: await smallerVideo(video.uri, shape),
    name: mediaName({ fileName: video.name, type: 'video' }, 0),
  }));
