/*
 * Counts who is online from the presence store, where a member without an entry counts as offline.
 */
import type { Conversation } from '@/core/records';
import { useWorkedOut } from '@/core/stores/useWorkedOut';
import { memberCountLabel } from '@/rules';

/** "4 members · 3 online", me among them. */
export function useMembersLine({ members, memberCount }: Pick<Conversation, 'members' | 'memberCount'>) {
  const others = useWorkedOut(
    'presence',
    (presence) => members.filter(({ id }) => (presence[id]?.status ?? 'offline') !== 'offline').length,
  );
  // The 1 is me: with two others online, it says 3.
  return `${memberCountLabel(memberCount)} · ${others + 1} online`;
}
