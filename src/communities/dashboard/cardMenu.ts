/*
 * Opens the menu of one card, offering only what makes sense for it now. The card is looked up by
 * id in the current list, and the choices run the shared actions.
 */
import { haptic } from '@/core/device/haptic';
import { useCx } from '@/core/stores/constellations';
import { runChoice } from '@/ui/overlays';
import { enter } from '../joining/useWaysIn';
import { markRead, moveCard } from './cardActions';

export async function cardMenu(id: string) {
  const { cards } = useCx.getState();
  const at = cards.findIndex((card) => card.id === id);
  // An unknown id gives -1 and so no card: it ends before the haptic.
  const card = cards[at];
  if (!card) return;
  haptic.medium();
  const hasNews = card.unreadCount > 0 || card.mentionCount > 0;
  // Entries that don't apply are false: the first card can't move up, nor the last down.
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
