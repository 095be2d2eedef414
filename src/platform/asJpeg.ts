import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import type { ImagePickerAsset } from 'expo-image-picker';

/** What cameras take. Few others can show a HEIC photo. */
const PHOTO = /^image\/(jpe?g|hei[cf])/;

/**
 * A photo of a camera, made smaller. Asked for a quality, the phone's picker does that with whatever is picked: a GIF
 * stands still afterwards, and a HEIC photo still says that it's one.
 */
export async function asJpeg(photo: ImagePickerAsset, quality: number): Promise<ImagePickerAsset> {
  if (!PHOTO.test(photo.mimeType ?? '')) return photo;
  try {
    const { uri, width, height } = await manipulateAsync(photo.uri, [], {
      format: SaveFormat.JPEG,
      compress: quality,
    });
    return { ...photo, uri, width, height, mimeType: 'image/jpeg' };
  } catch {
    // Too large for this phone, it goes as it is.
    return photo;
  }
}
