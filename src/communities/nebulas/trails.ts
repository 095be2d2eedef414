import type { MessageActions } from '@/conversation/messageActions/actions';
import { threadsApi } from '@/core/api';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { whileSignedIn } from '@/core/late';
import { isStaff } from '@/core/roles';
import { cxSay } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import { openThread } from '@/navigation';

/** Opens a message's trail, or starts one, where that isn't only for its staff. */
export function trailActions(c: ConstellationDetail, n: Nebula): MessageActions {
  const mayStart = !n.threadsStaffOnly || isStaff(c);
  const open = (tid: string) => openThread({ cid: c.id, nid: n.id, tid });
  const start = async (parentMessageId: string) => {
    const result = await whileSignedIn(threadsApi.start(c.id, n.id, { parentMessageId }));
    if (!result.ok) return cxSay(result.message);
    // Whoever went on meanwhile isn't called back: the trail hangs under its message.
    if (useStore.getState().viewing === n.conversationId) open(result.data.thread.id);
  };
  return {
    openTrail: ({ thread }) => thread && open(thread.id),
    startTrail: mayStart ? ({ id }) => start(id) : undefined,
  };
}
