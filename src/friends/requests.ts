import { create } from 'zustand';
import { api } from '@/core/api';
import type { ApiResult } from '@/core/http';
import { sameSession } from '@/core/late';
import { doSurely, makeOnce } from '@/core/lostAnswers';
import { useShownBusy } from '@/core/patience';
import type { Person } from '@/core/records';
import { onSignOut } from '@/core/session';
import { refreshFriends } from '@/core/stores/refresh';
import { wait } from '@/core/wait';
import { inform } from '@/ui/overlays';

type Asking = {
  /** The people about whom the server is being asked. */
  ids: readonly string[];
};

const useAsking = create<Asking>()(() => ({ ids: [] }));

onSignOut(() => useAsking.setState({ ids: [] }));

/** Meanwhile their buttons do nothing, and look like it. */
export function useIsAsking(userId: string): boolean {
  const isAsking = useAsking(({ ids }) => ids.includes(userId));
  useShownBusy(isAsking);
  return isAsking;
}

/** Does nothing while the server is still being asked about the same person. */
export async function askAbout(userId: string, ask: () => Promise<unknown>): Promise<void> {
  if (useAsking.getState().ids.includes(userId)) return;
  const current = sameSession();
  useAsking.setState(({ ids }) => ({ ids: [...ids, userId] }));
  try {
    await ask();
  } finally {
    if (current()) useAsking.setState(({ ids }) => ({ ids: ids.filter((id) => id !== userId) }));
  }
}

/** What takes a pressed button's place does the contrary: until it can be seen, a second tap is meant for the first. */
const SEEN_MS = 600;

/** An answer can be lost though the change was made, so the lists are fetched in any case. They show what came of it. */
const settle = (userId: string, call: () => Promise<ApiResult<unknown>>, failure: string) =>
  askAbout(userId, async () => {
    const result = await doSurely(call);
    if (!result.ok) inform(failure, result.message);
    await refreshFriends();
    if (result.ok) await wait(SEEN_MS);
  });

export const acceptRequest = (userId: string) =>
  settle(userId, () => api.acceptFriendRequest(userId), "Couldn't accept");

export const declineRequest = (userId: string) =>
  settle(userId, () => api.removeFriendRequest(userId), "Couldn't decline");

export const cancelRequest = (userId: string) =>
  settle(userId, () => api.removeFriendRequest(userId), "Couldn't cancel");

export const unblock = (userId: string) => settle(userId, () => api.unblockUser(userId), "Couldn't unblock");

/** "accepted" when that made the two friends at once. Of a second request they would be told again. */
export function askToBeFriends(username: string) {
  const isThem = (one: Person) => one.username.toLowerCase() === username.toLowerCase();
  return makeOnce(
    ['friend', username],
    () => api.sendFriendRequest(username),
    async () => {
      const lists = await api.listFriends();
      if (!lists.ok) return lists;
      const { friends, outgoing } = lists.data;
      const status = friends.some(isThem) ? 'accepted' : outgoing.some(isThem) && 'pending';
      return { ok: true, data: status ? { status } : undefined };
    },
  );
}

export const requestFriend = ({ id, username }: Pick<Person, 'id' | 'username'>) =>
  settle(id, () => askToBeFriends(username), "Couldn't send the request");
