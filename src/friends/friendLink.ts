import { useEffect } from 'react';
import { create } from 'zustand';
import { api } from '@/core/api';
import { openShareSheet } from '@/core/device/share';
import { sameSession } from '@/core/late';
import { onLive } from '@/core/live/bus';
import { oneAtATime } from '@/core/oneAtATime';
import type { FriendLink } from '@/core/records';
import { onSignOut } from '@/core/session';
import { friendLinkShareMessage, friendLinkUrl } from '@/rules/friendLinks';

type State = {
  link: FriendLink | null;
  /** Why the last load failed. */
  problem: string | null;
  loading: boolean;
};

const initial: State = { link: null, problem: null, loading: false };

/** My own link: whoever joins through it is my friend at once. */
export const useFriendLinkStore = create<State>()(() => initial);

onSignOut(() => useFriendLinkStore.setState(initial));

onLive((kind) => {
  const isUsed = kind === 'friend:joined' || kind === 'friend:linked';
  if (isUsed && useFriendLinkStore.getState().link) loadFriendLink(true);
});

/** Somebody has joined since the link was fetched. */
let countIsOld = false;

const fetchLink = oneAtATime(async (current) => {
  const { link: before } = useFriendLinkStore.getState();
  // It came while this waited for its turn.
  if (before && !countIsOld) return true;
  countIsOld = false;
  useFriendLinkStore.setState({ loading: true });
  const result = await api.myFriendLink();
  if (!current()) return false;
  // A link that was made meanwhile is newer than the answer.
  const isLate = useFriendLinkStore.getState().link !== before;
  if (!result.ok) useFriendLinkStore.setState({ problem: result.message, loading: false });
  else if (isLate) useFriendLinkStore.setState({ loading: false });
  else useFriendLinkStore.setState({ link: result.data, problem: null, loading: false });
  return result.ok;
});

/** With `force` also when a link is held, for its count. */
export async function loadFriendLink(force = false): Promise<void> {
  if (force) countIsOld = true;
  if (force || !useFriendLinkStore.getState().link) await fetchLink();
}

/** Answers null, or why the old link stays. */
export async function resetFriendLink(): Promise<string | null> {
  const current = sameSession();
  const result = await api.resetFriendLink();
  if (!result.ok) return result.message;
  if (current()) useFriendLinkStore.setState({ link: result.data, problem: null });
  return null;
}

let sharing: Promise<string | null> | null = null;

/** Answers null once the share sheet was open, or what to tell the user. A second tap opens no second sheet. */
export function shareFriendLink(): Promise<string | null> {
  sharing ??= share().finally(() => {
    sharing = null;
  });
  return sharing;
}

async function share(): Promise<string | null> {
  await loadFriendLink();
  const { link, problem } = useFriendLinkStore.getState();
  if (!link) return problem ?? "Couldn't make your invite link. Try again in a moment.";
  const opened = await openShareSheet({
    title: 'Join me on Quivel',
    message: friendLinkShareMessage(link.code),
    url: friendLinkUrl(link.code),
    chooserTitle: 'Share your invite link',
  });
  return opened ? null : "Couldn't open sharing on this phone.";
}

export function useMyFriendLink(load = true): State {
  useEffect(() => {
    if (load) loadFriendLink();
  }, [load]);
  return useFriendLinkStore();
}
