import type { Nebula } from '@/core/constellationRecords';
import { detailOnItsWay, patchNebula, recount } from '@/core/stores/constellations';
import { markChatRead, readHeld } from '@/core/stores/markChatRead';

/** Finishes once the server knows. What was just marked unread stays so for a moment. */
export async function markNebulaRead(
  constellationId: string,
  { id, conversationId }: Pick<Nebula, 'id' | 'conversationId'>,
): Promise<void> {
  if (readHeld(conversationId)) return;
  const show = () => patchNebula(constellationId, id, { unreadCount: 0, mentionCount: 0 });
  show();
  // It tells how much was new when I came, and couldn't any more afterwards.
  await detailOnItsWay(constellationId);
  show();
  await markChatRead(conversationId);
  recount(constellationId);
}
