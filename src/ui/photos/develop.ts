import { asJpeg } from '@/platform/asJpeg';
import type { PhotoFile } from '@/platform/photoFile';
import { mediaName } from './mediaName';

let developing: Promise<unknown> = Promise.resolve();

/**
 * A picked photo as it's sent: smaller, and such that anybody can show it. That takes a phone up to a second, and much of
 * its memory, so they are done one after another.
 */
export function develop<Photo extends PhotoFile & { name: string }>(photo: Photo): Promise<Photo> {
  const done = developing.then(async () => {
    const { uri, type } = await asJpeg(photo, 0.9);
    return { ...photo, uri, type, name: mediaName({ fileName: photo.name, mimeType: type }, 0) };
  });
  developing = done;
  return done;
}
