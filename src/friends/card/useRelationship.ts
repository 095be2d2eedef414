/*
 * Works out from the lists of friends and the session what somebody is to me, and draws the caller
 * again when that answer changes.
 */
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';

export type Relationship = 'me' | 'friend' | 'incoming' | 'outgoing' | 'blocked' | 'stranger';

/** What somebody is to me, as my lists say. Null until those are there. */
export function useRelationship(userId: string): Relationship | null {
  const myId = useSession((s) => s.user?.id);
  return useStore(({ friends: lists, synced }) => {
    const isIn = (list: readonly { id: string }[]) => list.some(({ id }) => id === userId);
    if (userId === myId) return 'me';
    if (isIn(lists.friends)) return 'friend';
    if (isIn(lists.incoming)) return 'incoming';
    if (isIn(lists.outgoing)) return 'outgoing';
    if (isIn(lists.blocked)) return 'blocked';
    // In none of the lists means a stranger only once they have been loaded; before that it means
    // nothing yet.
    return synced.friends ? 'stranger' : null;
  });
}
