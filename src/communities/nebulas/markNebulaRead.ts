import type { Nebula } from '@/core/constellationRecords';
import { recount, showRead } from '@/core/stores/constellations';
import { markChatRead, readHeld } from '@/core/stores/markChatRead';

/** Finishes once the server knows. What was just marked unread stays so for a moment. */
export async function markNebulaRead(
  constellationId: string,
  { id, conversationId }: Pick<Nebula, 'id' | 'conversationId'>,
): Promise<void> {
  if (readHeld(conversationId)) return;
  await showRead(constellationId, id);
  await markChatRead(conversationId);
  recount(constellationId);
}
