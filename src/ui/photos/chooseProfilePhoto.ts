import { chooseFrom } from '../overlays';
import { type PhotoSource, type PickedPhoto, pickSquarePhoto } from './pickPhotos';

/**
 * Asks where a new profile photo is to come from, and gets it from there. "denied" when the camera may not be used,
 * "remove" only where there is a photo to remove, null when the user thinks better of it.
 */
export async function chooseProfilePhoto(
  canRemove = false,
): Promise<PickedPhoto | 'denied' | 'remove' | null> {
  const choice = await chooseFrom(
    [
      { key: 'library', label: 'Choose a photo', icon: 'photo' },
      { key: 'camera', label: 'Take a photo', icon: 'camera' },
      ...(canRemove ? [{ key: 'remove', label: 'Remove photo', icon: 'trash', danger: true } as const] : []),
    ],
    'Profile photo',
  );
  if (choice === null || choice === 'remove') return choice;
  return pickSquarePhoto(choice as PhotoSource);
}
