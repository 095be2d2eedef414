import { create } from 'zustand';
import { api } from '@/core/api';
import { keepSame } from '@/core/keepSame';
import { whileSignedIn } from '@/core/late';
import { onLive } from '@/core/live/bus';
import { once } from '@/core/once';
import { keptFresh } from '@/core/oneAtATime';
import { findsOwnKeys } from '@/core/ownKeys';
import { onSignOut } from '@/core/session';
import type { FriendStream } from '@/rules';

type FriendsLive = {
  /** By user id. Somebody live on both sites has one stream. */
  live: Record<string, FriendStream>;
  /** Friends whose streams I want to hear nothing of. */
  muted: string[];
};

const nobody: FriendsLive = { live: {}, muted: [] };

/** Which friends are streaming elsewhere right now. */
export const useFriendsLive = findsOwnKeys(create<FriendsLive>()(() => nobody));

onSignOut(() => useFriendsLive.setState(nobody));

export const refreshFriendsLive = keptFresh(async (current) => {
  for (;;) {
    const before = useFriendsLive.getState();
    const result = await api.friendsLive();
    if (!result.ok || !current()) return false;
    // What came live or was muted meanwhile may be newer than the answer.
    if (useFriendsLive.getState() !== before) continue;
    const live: FriendsLive['live'] = {};
    for (const stream of result.data.streams) {
      if (!live[stream.userId] || stream.source === 'twitch') live[stream.userId] = stream;
    }
    useFriendsLive.setState(keepSame(before, { live, muted: result.data.mutedLive ?? [] }));
    return true;
  }
});

export const startFriendsLive = once(() => {
  onLive((kind, event) => {
    // One may have been muted on another device of mine.
    if (kind === 'connected' || kind === 'account:changed') refreshFriendsLive();
    if (kind !== 'cx' || event.type !== 'friend:live') return;
    const { userId, source, showLive } = event;
    const { [userId]: held, ...others } = useFriendsLive.getState().live;
    if (event.live && showLive) {
      useFriendsLive.setState({ live: { ...others, [userId]: event.live } });
    } else if (held?.source === source) {
      // An end on one site says nothing about the other.
      useFriendsLive.setState({ live: others });
    }
  });
});

/** Answers null, or why nothing changed. */
export async function setLiveAlertsMuted(userId: string, muted: boolean): Promise<string | null> {
  const result = await whileSignedIn(api.muteLiveAlerts(userId, muted));
  if (!result.ok) return result.message;
  useFriendsLive.setState((now) => {
    const others = now.muted.filter((id) => id !== userId);
    return { muted: muted ? [...others, userId] : others };
  });
  return null;
}
