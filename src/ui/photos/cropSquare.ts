import type { ComponentType } from 'react';
import { pendingQuestion } from '../pending';
import type { CropRect, Size } from './cropGeometry';

type Photo = Size & { uri: string };
export type CropperProps = { photo: Photo; onDone: (rect: CropRect | null) => void };

/** The question brings what it's asked with, so the host has nothing to load. */
type Question = { photo: Photo; Cropper: ComponentType<CropperProps> };

export const [useCropJob, askCrop] = pendingQuestion<Question, CropRect | null>(null);

/** Lets the user choose a square of a photo, in its pixels; null when they cancel. */
export async function cropSquare(uri: string, width: number, height: number) {
  const { PhotoCropper: Cropper } = await import('./PhotoCropper');
  return askCrop({ photo: { uri, width, height }, Cropper });
}
