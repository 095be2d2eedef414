import type { Nebula } from '@/core/constellationRecords';
import { showRead } from '@/core/stores/constellationDetails';
import { recount } from '@/core/stores/constellationLists';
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
