import type { ConstellationBadge, ConstellationCard, ConstellationDetail } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';
import { useSeen } from '@/ui/useWhileSeen';

export type StripEntry = ConstellationBadge & Pick<ConstellationCard, 'unreadCount' | 'mentionCount'>;

/** What a screen reader says after its name. */
export const newsOf = ({ mentionCount, unreadCount }: Pick<StripEntry, 'mentionCount' | 'unreadCount'>) =>
  mentionCount > 0 ? `, ${mentionCount} mentions` : unreadCount > 0 ? ', new messages' : '';

/** My constellations in my own order. One that I joined a moment ago isn't among the cards yet, and stands first. */
export function stripList(cards: ConstellationCard[], detail?: ConstellationDetail): StripEntry[] {
  if (!detail || cards.some(({ id }) => id === detail.id)) return cards;
  return [{ ...detail, unreadCount: 0, mentionCount: 0 }, ...cards];
}

export const useStripList = (detail?: ConstellationDetail) =>
  stripList(useSeen(useCx((s) => s.cards)), useSeen(detail));
