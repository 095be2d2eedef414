import { create } from 'zustand';
import { api } from '../api';
import { keepSame } from '../keepSame';
import { keptFresh } from '../oneAtATime';
import type { PrivacySettings } from '../records';
import { onSignOut } from '../session';
import { askAfterChanges, change, withUnsaved } from '../unsaved';
import { refreshConversations } from './refresh';
import { refreshSocial } from './social';

/** What others may see of me, and whose coming online I hear of. Nothing of it is known before the first answer. */
export const usePrivacy = create<Partial<PrivacySettings>>()(() => ({}));

onSignOut(() => usePrivacy.setState({}, true));

function putPrivacy(said: PrivacySettings) {
  const shown = withUnsaved(usePrivacy, said);
  usePrivacy.setState((held) => keepSame(held, shown), true);
}

export const refreshPrivacy = keptFresh(async (current) => {
  const result = await askAfterChanges(api.getPrivacy);
  if (!result.ok || !current()) return false;
  putPrivacy(result.data);
  return true;
});

export async function changePrivacy(wanted: Partial<PrivacySettings>) {
  const result = await change<Partial<PrivacySettings>, PrivacySettings>(usePrivacy, wanted, () =>
    api.setPrivacy(wanted),
  );
  if (result.ok) putPrivacy(result.data);
  // Only the answer may have got lost: what is stored has to show.
  else if (result.error === 'unreachable') refreshPrivacy();
  // The server works out whose glows there are to see, and who has read what.
  if (wanted.showGlows !== undefined) refreshSocial();
  if (wanted.readReceipts !== undefined) refreshConversations();
  return result;
}
