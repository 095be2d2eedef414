import type { Nebula } from '@/core/constellationRecords';
import { showRead } from '@/core/stores/constellationDetails';
import { recount } from '@/core/stores/constellationLists';
import { markChatRead, readHeld } from '@/core/stores/markChatRead';

/** Whether the server knows, or will with the next connection. What was just marked unread stays so for a moment. */
export async function markNebulaRead(
  constellationId: string,
  { id, conversationId }: Pick<Nebula, 'id' | 'conversationId'>,
): Promise<boolean> {
  if (readHeld(conversationId)) return true;
  await showRead(constellationId, id);
  const isRead = await markChatRead(conversationId);
  recount(constellationId);
  return isRead;
}
