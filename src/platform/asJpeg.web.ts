import type { ImagePickerAsset } from 'expo-image-picker';

/** At a computer, a photo is a file like any other. */
export const asJpeg = async (photo: ImagePickerAsset, _quality: number): Promise<ImagePickerAsset> => photo;
