import type { InboxItem } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { openConstellation, openNebula, openThread } from '@/navigation';
import { isWideNow } from '@/ui/layout';
import { requestJump } from '../jump';

type Place = Pick<InboxItem, 'constellation'> & { nebula: NonNullable<InboxItem['nebula']> };

const ONE_PRESS_MS = 600;

let pressedAt = 0;

/** Goes to a message of a nebula. On a phone, its constellation then lies beneath. */
export function openMention({ constellation, nebula }: Place, messageId?: string | null) {
  // A second tap would open both screens again.
  if (Date.now() - pressedAt < ONE_PRESS_MS) return;
  pressedAt = Date.now();
  haptic.select();
  if (messageId) requestJump(nebula.id, messageId);
  if (isWideNow()) return openConstellation(constellation.id, nebula.id);
  openConstellation(constellation.id);
  setTimeout(() => openNebula(constellation.id, nebula.id), 40);
}

/** Goes to what an item points at. */
export function openItem({ constellation, nebula, messageId, threadId }: InboxItem) {
  if (!nebula) return;
  if (!threadId) return openMention({ constellation, nebula }, messageId);
  haptic.select();
  if (messageId) requestJump(threadId, messageId);
  openThread({ cid: constellation.id, nid: nebula.id, tid: threadId });
}
