import { chooseFrom } from '../overlays';
import { type PhotoSource, type PickedPhoto, pickSquarePhoto } from './pickPhotos';

type Words = {
  title: string;
  choose: string;
  /** Only where there is a photo to remove. */
  remove?: string;
  corners?: number;
};

/**
 * Asks where a new square photo is to come from, and gets it from there. "denied" when the camera may not be used,
 * null when the user thinks better of it.
 */
export async function choosePhoto({
  title,
  choose,
  remove,
  corners,
}: Words): Promise<PickedPhoto | 'denied' | 'remove' | null> {
  const choice = await chooseFrom(
    [
      { key: 'library', label: choose, icon: 'photo' },
      { key: 'camera', label: 'Take a photo', icon: 'camera' },
      ...(remove ? [{ key: 'remove', label: remove, icon: 'trash', danger: true } as const] : []),
    ],
    title,
  );
  if (choice === null || choice === 'remove') return choice;
  return pickSquarePhoto(choice as PhotoSource, corners);
}

export const chooseProfilePhoto = (canRemove = false) =>
  choosePhoto({
    title: 'Profile photo',
    choose: 'Choose a photo',
    remove: canRemove ? 'Remove photo' : undefined,
  });
