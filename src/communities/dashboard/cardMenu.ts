import { cx } from '@/core/api';
import { haptic } from '@/core/device/haptic';
import { cardOrder, cxSay, refreshCards, useCx } from '@/core/stores/constellations';
import { change } from '@/core/unsaved';
import { runChoice } from '@/ui/overlays';
import { enter } from '../joining/useWaysIn';

export async function cardMenu(id: string) {
  const { cards } = useCx.getState();
  const at = cards.findIndex((card) => card.id === id);
  const card = cards[at];
  if (!card) return;
  haptic.medium();
  const hasNews = card.unreadCount > 0 || card.mentionCount > 0;
  await runChoice(
    [
      { key: 'open', label: `Open ${card.name}`, icon: 'chevronRight', run: () => enter(id) },
      hasNews && {
        key: 'read',
        label: 'Mark everything read',
        icon: 'checkDouble',
        run: () => markRead(id),
      },
      at > 0 && { key: 'up', label: 'Move up', icon: 'arrowUp', run: () => moveCard(id, -1) },
      at < cards.length - 1 && {
        key: 'down',
        label: 'Move down',
        icon: 'arrowDown',
        run: () => moveCard(id, 1),
      },
    ],
    card.name,
  );
}

async function markRead(id: string) {
  const result = await cx.readAll(id);
  if (!result.ok) cxSay(result.message);
  refreshCards();
}

/** In the list as it is now: it may have changed since the menu opened. */
export async function moveCard(id: string, by: 1 | -1) {
  const ids = useCx.getState().cards.map((card) => card.id);
  const from = ids.indexOf(id);
  const neighbour = ids[from + by];
  if (from < 0 || neighbour === undefined) return;
  ids[from] = neighbour;
  ids[from + by] = id;
  const result = await change(cardOrder, { ids }, () => cx.order(ids));
  if (!result.ok) cxSay(result.message);
  refreshCards();
}
