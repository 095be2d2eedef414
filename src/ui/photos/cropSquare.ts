import { pendingQuestion } from '../pending';
import type { CropRect, Size } from './cropGeometry';

type Photo = Size & { uri: string };
export type CropperProps = { photo: Photo; onDone: (rect: CropRect | null) => void };

export const [useCropJob, askCrop] = pendingQuestion<Photo, CropRect | null>(null);

/** Lets the user choose a square of a photo, in its pixels; null when they cancel. */
export const cropSquare = (uri: string, width: number, height: number) => askCrop({ uri, width, height });
