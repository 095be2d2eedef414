import type { SearchHit } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { openNebulaInstead, openThreadInstead } from '@/navigation';
import { requestJump } from '../jump';

/** The search was only the way there. */
export function jumpToHit(cid: string, { nebula, message, threadId }: SearchHit) {
  haptic.select();
  requestJump(threadId ?? nebula.id, message.id);
  if (threadId) openThreadInstead({ cid, nid: nebula.id, tid: threadId });
  else openNebulaInstead(cid, nebula.id);
}
