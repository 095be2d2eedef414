import { create } from 'zustand';
import { onSignOut } from '@/core/session';
import { forgetDraftBoard } from './boardDraft';
import type { ProfileFields } from './profileChanges';
import type { NewPicture } from './saveProfile';

type Edits = Partial<Omit<ProfileFields, 'board'>> & {
  header?: NewPicture;
  photo?: NewPicture;
  /** Saving has failed: some of it may be stored all the same, so whatever shows is sent again. */
  isUnsure?: boolean;
};

/**
 * What was changed in the profile editor and isn't saved yet, beside the board. It waits here when something else is
 * opened in the editor's place.
 */
export const useProfileEdits = create<Edits>()(() => ({}));

/** Pictures that are chosen, cut and made smaller right now. */
let preparing: Promise<unknown> = Promise.resolve();

/** Saving waits until the picture is there. */
export function preparePicture(prepare: () => Promise<void>): Promise<void> {
  const done = prepare();
  preparing = Promise.all([preparing, done]);
  return done;
}

export const picturesAreReady = () => preparing;

export function forgetEdits() {
  useProfileEdits.setState({}, true);
  forgetDraftBoard();
}

onSignOut(forgetEdits);

/** What says the same as the server is no change: a later answer may fill it. */
export function editProfile(changes: Edits, saved: ProfileFields) {
  const edits = Object.entries({ ...useProfileEdits.getState(), ...changes });
  const held: Record<string, unknown> = saved;
  useProfileEdits.setState(
    Object.fromEntries(edits.filter(([field, value]) => value !== undefined && value !== held[field])),
    true,
  );
}
