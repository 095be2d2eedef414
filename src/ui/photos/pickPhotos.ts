import { type Action, manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import {
  type ImagePickerAsset,
  type ImagePickerOptions,
  launchImageLibraryAsync,
  type MediaType,
} from 'expo-image-picker';
import { APP_SETTINGS } from '@/core/config';
import { keepRunning } from '@/core/keepRunning';
import { useSession } from '@/core/session';
import { askForCamera, openCamera, takesPhotosAndVideos } from '@/platform/camera';
import { chooseFrom, inform } from '../overlays';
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

/**
 * A square photo, for a person, a group or a constellation, that will be shown with such `corners`. "denied" when the
 * camera may not be used.
 */
export const pickSquarePhoto = (source: PhotoSource = 'library', corners = 1 / 2) =>
  picking(async (): Promise<PickedPhoto | 'denied' | null> => {
    // The phone's own way to cut a square out would make a still picture of a GIF.
    const picked = await open(source, { mediaTypes: ['images'] });
    if (picked === 'denied') return picked;
    const photo = picked?.[0];
    if (!photo) return null;
    if (isGif(photo)) return { uri: photo.uri, type: 'image/gif' };
    const crop = await cropSquare(photo.uri, photo.width, photo.height, corners);
    return crop && saveJpeg(photo.uri, { width: SQUARE, height: SQUARE }, 0.9, crop);
  });

/** Photos and videos for a chat, in the order they were chosen. */
export const pickChatMedia = (source: PhotoSource, limit: number) =>
  picking(async (): Promise<PickedMedia[] | 'denied' | null> => {
    const picked = await open(source, {
      mediaTypes: ['images', 'videos'],
      videoMaxDuration: 180,
      allowsMultipleSelection: limit > 1,
      selectionLimit: limit,
      orderedSelection: true,
    });
    if (!Array.isArray(picked)) return picked;
    // Not every picker keeps to the limit: one more than fits lets whoever adds them tell.
    return picked.slice(0, Math.max(1, limit) + 1).map(toMedia);
  });

/** The wide picture at the head of a profile. */
export const pickHeaderPhoto = () =>
  picking(async (): Promise<PickedPhoto | null> => {
    const picked = await open('library', { mediaTypes: ['images'] });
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
  const { token } = useSession.getState();
  const result = await (source === 'camera' ? openCameraFor(options) : launchImageLibraryAsync(options));
  // Whoever was signed out meanwhile, as from another device, has picked nothing for the next one.
  return useSession.getState().token === token ? (result?.assets ?? null) : null;
}

async function openCameraFor(options: ImagePickerOptions) {
  if (options.mediaTypes?.length === 1 || takesPhotosAndVideos()) return openCamera(options);
  const kind = await chooseFrom(
    [
      { key: 'images', label: 'Take a photo', icon: 'camera' },
      { key: 'videos', label: 'Record a video', icon: 'video' },
    ],
    'Camera',
  );
  return kind ? openCamera({ ...options, mediaTypes: [kind as MediaType] }) : null;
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
  const saved = await manipulateAsync(uri, steps, { format: SaveFormat.JPEG, compress });
  return { uri: saved.uri, type: 'image/jpeg' };
}
