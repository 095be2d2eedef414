/*
 * Names the nebulas that the current picks open, read out politely as they change; if they open
 * none, a general phrase stands in for the empty list.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { Text } from '@/ui/controls';
import { opensWith } from './welcome';

type Props = { c: Pick<ConstellationDetail, 'unlocks'>; picks: string[] };

/** Which nebulas the picked roles open. */
export const YoullSee = ({ c, picks }: Props) => (
  <Text size={14} accessibilityLiveRegion="polite" tone="muted" style={{ lineHeight: 20 }}>
    {"You'll see: "}
    <Text size={14} weight="bold">
      {opensWith(c.unlocks, picks).join(', ') || 'just the nebulas everyone sees'}
    </Text>
  </Text>
);
