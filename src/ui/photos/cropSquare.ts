import { pendingQuestion } from '../pending';
import type { CropRect, Size } from './cropGeometry';

type Photo = Size & {
  uri: string;
  /** The radius of the corners with which it will be shown, as a part of its side: a half makes a circle. */
  corners: number;
};
export type CropperProps = { photo: Photo; onDone: (rect: CropRect | null) => void };

export const [useCropJob, askCrop] = pendingQuestion<Photo, CropRect | null>(null);

/** Lets the user choose a square of a photo, in its pixels; null when they cancel. */
export const cropSquare = (uri: string, width: number, height: number, corners: number) =>
  askCrop({ uri, width, height, corners });
