import { api } from '@/core/api';
import type { Conversation } from '@/core/records';
import { orderBy } from '@/core/stores/chats';
import { useStore } from '@/core/stores/store';
import { change } from '@/core/unsaved';
import { chatTitle, sortGroups } from '@/rules';
import { inform } from '@/ui/overlays';
import { leaveChoice, muteChoice, offer, setPinned, settingsChoice } from '../chatActions';

/** In the order that I gave them. */
export const allGroups = (conversations: Record<string, Conversation>) =>
  sortGroups(Object.values(conversations).filter(({ kind }) => kind === 'group'));

/** Puts all groups into the order of `ids`. */
export async function saveOrder(ids: string[]): Promise<void> {
  const places = Object.fromEntries(ids.map((id, at) => [id, at]));
  const result = await change(orderBy('groupPosition'), places, () => api.orderGroups(ids));
  if (!result.ok) await inform("Couldn't move it", result.message);
}

export async function groupMenu(group: Conversation): Promise<void> {
  const ids = () => allGroups(useStore.getState().conversations).map(({ id }) => id);
  const place = ids().indexOf(group.id);
  /** Changes places with a neighbour. Groups may have come or gone since the menu was opened. */
  const move = (by: 1 | -1) => {
    const order = ids();
    const from = order.indexOf(group.id);
    const neighbour = order[from + by];
    if (from < 0 || neighbour === undefined) return;
    order[from + by] = group.id;
    order[from] = neighbour;
    return saveOrder(order);
  };
  await offer(
    group,
    [
      group.pinnedAt
        ? { key: 'unpin', label: 'Unpin from Chats', icon: 'unpin', run: () => setPinned(group, false) }
        : { key: 'pin', label: 'Pin to the top of Chats', icon: 'pin', run: () => setPinned(group, true) },
      muteChoice(group),
      place > 0 && { key: 'up', label: 'Move up', icon: 'arrowUp', run: () => move(-1) },
      place < ids().length - 1 && { key: 'down', label: 'Move down', icon: 'arrowDown', run: () => move(1) },
      settingsChoice(group),
      leaveChoice(group),
    ],
    chatTitle(group),
  );
}
