import type { Action } from 'expo-image-manipulator';
import type { ImagePickerAsset, ImagePickerOptions } from 'expo-image-picker';
import { APP_SETTINGS } from '@/core/config';
import { keepRunning } from '@/core/keepRunning';
import { askForCamera, openCamera } from '@/platform/camera';
import { inform } from '../overlays';
import type { CropRect } from './cropGeometry';
import { cropSquare } from './cropSquare';
import { mediaName } from './mediaName';

export const tellNoCamera = () =>
  inform('Camera not allowed', `Allow Quivel to use the camera in ${APP_SETTINGS}.`);

export type PhotoSource = 'library' | 'camera';
export type PickedPhoto = { uri: string; type: 'image/jpeg' | 'image/gif' };
export type PickedMedia = {
  uri: string;
  type: string;
  name: string;
  size: number | null;
  width: number | null;
  height: number | null;
  video: boolean;
};

const SQUARE = 512;
const HEADER_WIDTH = 1500;

/** A square photo, for a person, a group or a constellation. "denied" when the camera may not be used. */
export const pickSquarePhoto = (source: PhotoSource = 'library') =>
  picking(async (): Promise<PickedPhoto | 'denied' | null> => {
    const picked = await open(source, {
      mediaTypes: ['images'],
      allowsEditing: true,
      aspect: [1, 1],
      quality: 0.92,
    });
    if (picked === 'denied') return picked;
    const photo = picked?.[0];
    if (!photo) return null;
    if (isGif(photo)) return { uri: photo.uri, type: 'image/gif' };
    // Browsers, and some phones, hand over the photo uncropped.
    const square = Math.abs(photo.width - photo.height) <= 2;
    const crop = square ? undefined : await cropSquare(photo.uri, photo.width, photo.height);
    return crop === null ? null : saveJpeg(photo.uri, { width: SQUARE, height: SQUARE }, 0.9, crop);
  });

/** Photos and videos for a chat, in the order they were chosen. */
export const pickChatMedia = (source: PhotoSource, limit: number) =>
  picking(async (): Promise<PickedMedia[] | 'denied' | null> => {
    const picked = await open(source, {
      mediaTypes: ['images', 'videos'],
      quality: 0.9,
      videoMaxDuration: 180,
      allowsMultipleSelection: limit > 1,
      selectionLimit: limit,
      orderedSelection: true,
    });
    // Not every picker keeps to the limit.
    return Array.isArray(picked) ? picked.slice(0, Math.max(1, limit)).map(toMedia) : picked;
  });

/** The wide picture at the head of a profile. */
export const pickHeaderPhoto = () =>
  picking(async (): Promise<PickedPhoto | null> => {
    const picked = await open('library', { mediaTypes: ['images'], quality: 0.9 });
    const photo = picked?.[0];
    if (!photo || typeof photo === 'string') return null;
    if (isGif(photo)) return { uri: photo.uri, type: 'image/gif' };
    return saveJpeg(photo.uri, { width: Math.min(photo.width || HEADER_WIDTH, HEADER_WIDTH) }, 0.88);
  });

async function picking<Picked>(pick: () => Promise<Picked>): Promise<Picked | null> {
  const picked = keepRunning();
  try {
    return await pick();
  } catch (error) {
    console.warn('[photos] picking failed', error);
    inform("Couldn't open that photo", 'Try again, or pick a different photo.');
    return null;
  } finally {
    picked();
  }
}

async function open(source: PhotoSource, options: ImagePickerOptions) {
  if (source === 'camera' && !(await askForCamera()).granted) return 'denied';
  const openLibrary = async () => (await import('expo-image-picker')).launchImageLibraryAsync(options);
  const result = await (source === 'camera' ? openCamera(options) : openLibrary());
  return result.canceled ? null : result.assets;
}

const isGif = (photo: ImagePickerAsset) => photo.mimeType === 'image/gif';

function toMedia(asset: ImagePickerAsset, at: number): PickedMedia {
  const video = asset.type === 'video';
  return {
    uri: asset.uri,
    type: asset.mimeType ?? (video ? 'video/mp4' : 'image/jpeg'),
    name: mediaName(asset, at),
    size: asset.fileSize ?? null,
    width: asset.width || null,
    height: asset.height || null,
    video,
  };
}

async function saveJpeg(
  uri: string,
  size: { width: number; height?: number },
  compress: number,
  crop?: CropRect,
): Promise<PickedPhoto> {
  const steps: Action[] = crop ? [{ crop }, { resize: size }] : [{ resize: size }];
  const { manipulateAsync, SaveFormat } = await import('expo-image-manipulator');
  const saved = await manipulateAsync(uri, steps, { format: SaveFormat.JPEG, compress });
  return { uri: saved.uri, type: 'image/jpeg' };
}
