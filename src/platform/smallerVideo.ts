import { requireOptionalNativeModule } from 'expo';
import type { VideoShape } from './videoShape';

type VideoModule = {
  /** Answers the address of the new file, an MP4. */
  makeSmaller: (uri: string, width: number, height: number, bitrate: number) => Promise<string>;
};

/** Null in a build without it. */
const phone = requireOptionalNativeModule<VideoModule>('QuivelVideo');

export const makesVideosSmaller = phone !== null;

/** Takes a phone about a third of the time that the video lasts. */
export async function smallerVideo(uri: string, { width, height, bitrate }: VideoShape): Promise<string> {
  if (!phone) throw new Error('This build makes no video smaller');
  return phone.makeSmaller(uri, width, height, bitrate);
}
