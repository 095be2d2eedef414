import type { SearchHit } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { backToConstellation, openNebula, openThread } from '@/navigation';
import { isWideNow } from '@/ui/layout';
import { requestJump } from '../jump';

/** The results stay beneath: the first one may not be the right one. A wide window shows a nebula where they close. */
export function jumpToHit(cid: string, { nebula, message, threadId }: SearchHit) {
  haptic.select();
  requestJump(threadId ?? nebula.id, message.id);
  if (threadId) openThread({ cid, nid: nebula.id, tid: threadId });
  else if (isWideNow()) backToConstellation(cid, nebula.id);
  else openNebula(cid, nebula.id);
}
