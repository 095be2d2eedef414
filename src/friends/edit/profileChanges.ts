import { isSame } from '@/core/keepSame';
import type {
  MyStatus,
  ProfilePatch,
  ProfilePrivacy,
  StatusClearAfter,
  StatusPatch,
  StoredTile,
} from '@/core/records';

/** What the profile editor shows, and what the server holds of it. */
export type ProfileFields = {
  displayName: string;
  pronouns: string;
  bio: string;
  board: StoredTile[];
  privacy: ProfilePrivacy;
  status: MyStatus['status'];
  statusText: string;
  clearAfter: StatusClearAfter;
};

/** What to send of the profile: name and bio always, the rest only where it changed, or where nobody knows. */
export function profilePatch(
  now: ProfileFields,
  saved: ProfileFields,
  isUnsure = false,
): ProfilePatch | undefined {
  const displayName = now.displayName.trim();
  const pronouns = now.pronouns.trim();
  const others: ProfilePatch = {
    ...((isUnsure || pronouns !== saved.pronouns) && { pronouns: pronouns || null }),
    ...((isUnsure || !isSame(saved.board, now.board)) && { board: now.board }),
    ...((isUnsure || !isSame(saved.privacy, now.privacy)) && { privacy: now.privacy }),
  };
  const isChanged =
    displayName !== saved.displayName || now.bio !== saved.bio || Object.keys(others).length > 0;
  return isChanged ? { displayName, bio: now.bio.trim() || null, ...others } : undefined;
}

/** What to send of the status. When it clears is told only together with a message. */
export function statusPatch(
  now: ProfileFields,
  saved: ProfileFields,
  isUnsure = false,
): StatusPatch | undefined {
  const { status, clearAfter } = now;
  const statusText = now.statusText.trim();
  const isOtherText = isUnsure || now.statusText !== saved.statusText;
  if (statusText && (isOtherText || clearAfter !== saved.clearAfter)) {
    const { timeZone } = Intl.DateTimeFormat().resolvedOptions();
    return { status, statusText, statusClearAfter: clearAfter, timeZone: timeZone || undefined };
  }
  if (isOtherText) return { status, statusText: '' };
  return status === saved.status ? undefined : { status };
}

/** Whether there is something to save, or to be asked about before it is lost. A blank after the name is, but isn't sent. */
export const hasChanges = (now: ProfileFields, saved: ProfileFields) =>
  now.displayName !== saved.displayName || !!profilePatch(now, saved) || !!statusPatch(now, saved);
