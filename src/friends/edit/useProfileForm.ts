import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { api } from '@/core/api';
import { onLive } from '@/core/live/bus';
import type { SessionUser } from '@/core/records';
import { askAgain, useServer } from '@/core/serverData';
import { serverNow } from '@/core/serverTime';
import { refreshStatus } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { DEFAULT_PROFILE_PRIVACY } from '@/rules/profiles';
import { statusClearChoiceFor } from '@/rules/statusClear';
import { loadDraftBoard, useBoardDraft } from './boardDraft';
import { hasChanges, type ProfileFields, profilePatch, statusPatch } from './profileChanges';
import { editProfile, useProfileEdits } from './profileEdits';

const EDITED = ['profile being edited'];

// Another device of mine saved: name and bio are always sent, and the old ones would take the place of the new.
onLive((kind) => {
  if (kind === 'profile:changed') askAgain(EDITED);
});

export type ProfileForm = ReturnType<typeof useProfileForm>;

/** What the editor shows: what the server holds, and over it what was changed. */
export function useProfileForm(me: SessionUser) {
  const profile = useServer(EDITED, () => api.getMyProfile(), { anew: true });
  const status = useMyStatus();
  const draft = useBoardDraft();
  const { header, photo, isUnsure = false, ...fields } = useProfileEdits();
  const { data, problem } = profile;
  useLayoutEffect(() => {
    if (data) loadDraftBoard(data.boardSource ?? []);
  }, [data]);

  const saved: ProfileFields = {
    displayName: data?.displayName ?? me.displayName,
    pronouns: data?.pronouns ?? '',
    bio: data?.bio ?? '',
    board: draft.saved ?? draft.board,
    privacy: data?.privacy ?? DEFAULT_PROFILE_PRIVACY,
    status: status.data?.status ?? 'online',
    statusText: status.data?.statusText ?? '',
    clearAfter: status.clearAfter,
  };
  const now = { ...saved, board: draft.board, ...fields };
  const patches = { profile: profilePatch(now, saved, isUnsure), status: statusPatch(now, saved, isUnsure) };
  const isChanged = !!header || !!photo || isUnsure || hasChanges(now, saved);
  /** What wasn't loaded isn't saved: it would be sent as if it were empty. */
  const isKnown = (data || !patches.profile) && (status.data || !patches.status);

  return {
    now,
    saved,
    changes: { header, photo, ...patches },
    isChanged,
    canSave: isChanged && !!isKnown,
    edit: (changes: Parameters<typeof editProfile>[0]) => editProfile(changes, saved),
    profile: { data, failed: !data && problem ? problem : null, reload: profile.reload },
    status,
  };
}

/** My status as it stands now, which others of my devices change as well. */
function useMyStatus() {
  const data = useStore((s) => s.myStatus);
  const [asks, setAsks] = useState(true);
  useEffect(() => {
    if (asks) refreshStatus().then(() => setAsks(false));
  }, [asks]);
  // As chosen when it was set: what is left of an hour becomes half an hour with time.
  const clearAfter = useMemo(
    () => (data?.statusText ? statusClearChoiceFor(data.statusTextEndsAt, serverNow()) : 'never'),
    [data],
  );
  return { data, clearAfter, failed: !data && !asks, reload: () => setAsks(true) };
}
