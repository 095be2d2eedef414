import type { SearchHit } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { openNebulaInstead, openThread } from '@/navigation';
import { requestJump } from '../jump';

/** The search was only the way there. */
export function jumpToHit(cid: string, { nebula, message, threadId }: SearchHit) {
  haptic.select();
  if (threadId && openThread) return openThread({ cid, nid: nebula.id, tid: threadId });
  requestJump(nebula.id, message.id);
  openNebulaInstead(cid, nebula.id);
}
