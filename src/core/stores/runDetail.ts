import type { ConstellationDetail } from '../constellationRecords';
import type { ApiResult } from '../http';
import { sameSession } from '../late';
import { cxSay, putDetail, reloadDetail, useCx } from './constellations';

/**
 * Takes the answer to a change of a constellation, or says why it was refused. True when it was made.
 *
 *     if (await runDetail(cx.removeRole(c.id, role.id))) haptic.success();
 */
export async function runDetail(call: Promise<ApiResult<{ constellation: ConstellationDetail }>>) {
  const current = sameSession();
  const before = useCx.getState().details;
  const result = await call;
  if (!current()) return false;
  if (!result.ok) {
    cxSay(result.message);
    return false;
  }
  const { constellation } = result.data;
  const held = useCx.getState().details[constellation.id];
  // Missing when I was removed from it meanwhile.
  if (!held) return true;
  putDetail(constellation);
  // What came meanwhile may be newer than this answer.
  if (held !== before[constellation.id]) reloadDetail(constellation.id);
  return true;
}
