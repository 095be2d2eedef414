import type { MessageActions } from '@/conversation/messageActions/actions';
import { threadsApi } from '@/core/api';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { can } from '@/core/roles';
import { cxSay } from '@/core/stores/constellations';
import { openThread } from '@/navigation';

/** Opens a message's trail, or starts one, where that isn't only for its staff. */
export function trailActions(c: ConstellationDetail, n: Nebula): MessageActions {
  const mayStart = !n.threadsStaffOnly || can(c, 'manageNebulas') || can(c, 'deleteMessages');
  const open = (tid: string) => openThread({ cid: c.id, nid: n.id, tid });
  const start = async (parentMessageId: string) => {
    const result = await threadsApi.start(c.id, n.id, { parentMessageId });
    if (result.ok) open(result.data.thread.id);
    else cxSay(result.message);
  };
  return {
    openTrail: ({ thread }) => thread && open(thread.id),
    startTrail: mayStart ? ({ id }) => start(id) : undefined,
  };
}
