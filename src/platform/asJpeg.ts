import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import type { PhotoFile } from './photoFile';

/** What cameras take. Few others can show a HEIC photo. */
const PHOTO = /^image\/(jpe?g|hei[cf])/;

/**
 * A photo of a camera, made smaller. Asked for a quality, the phone's picker does that with whatever is picked: a GIF
 * stands still afterwards, and a HEIC photo still says that it's one.
 */
export async function asJpeg(photo: PhotoFile, quality: number): Promise<PhotoFile> {
  if (!PHOTO.test(photo.type)) return photo;
  try {
    const { uri } = await manipulateAsync(photo.uri, [], { format: SaveFormat.JPEG, compress: quality });
    return { uri, type: 'image/jpeg' };
  } catch {
    // Too large for this phone, it goes as it is.
    return photo;
  }
}
