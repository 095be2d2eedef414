import { useState } from 'react';
import type { Friend } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { toggled } from '@/core/toggled';

/**
 * The ids of those who are chosen in a `FriendPicker`, and what chooses one or lets go of them. Whoever is no friend
 * any more isn't among them: their row is gone, so nobody could let go of them.
 */
export function usePickedFriends() {
  const [ids, setIds] = useState<string[]>([]);
  const friends = useStore((s) => s.friends.friends);
  const picked = ids.filter((id) => friends.some((friend) => friend.id === id));
  const pick = ({ id }: Friend) => setIds(toggled(picked, id));
  return [picked, pick] as const;
}
