import { cx } from '../api';
import type { ConstellationDetail } from '../constellationRecords';
import type { ApiResult } from '../http';
import { sameSession } from '../late';
import { makeOnce } from '../lostAnswers';
import { putDetail, reloadDetail } from './constellationDetails';
import { cxSay, useCx } from './constellations';

/**
 * Takes the answer to a change of a constellation, or says why it was refused. True when it was made.
 *
 *     if (await runDetail(cx.removeRole(c.id, role.id))) haptic.success();
 */
export async function runDetail(call: Promise<ApiResult<{ constellation: ConstellationDetail } | null>>) {
  const current = sameSession();
  const before = useCx.getState().details;
  const result = await call;
  if (!current()) return false;
  if (!result.ok) {
    cxSay(result.message);
    return false;
  }
  cxSay(null);
  // Done with a call whose answer was lost: what is so now is heard live.
  if (!result.data) return true;
  takeDetail(result.data.constellation, before);
  return true;
}

/** Takes a constellation as a change answered with it. `before` is what was held as the change was asked for. */
export function takeDetail(
  constellation: ConstellationDetail,
  before: Readonly<Record<string, ConstellationDetail>>,
): void {
  const { id } = constellation;
  const held = useCx.getState().details[id];
  // Missing when I was removed from it meanwhile.
  if (!held) return;
  putDetail(constellation);
  // What came meanwhile may be newer than this answer.
  if (held !== before[id]) reloadDetail(id);
}

/**
 * Adds a role, a nebula or a category to a constellation, as `runDetail` takes it: one, also when the answer was lost.
 * Asked for with other `fields`, it's another one: nobody takes for closed what stands open.
 */
export function addPart(
  { id: cid }: Pick<ConstellationDetail, 'id'>,
  part: 'roles' | 'nebulas' | 'categories',
  fields: { name: string; [setting: string]: unknown },
  add: () => ReturnType<typeof cx.get>,
) {
  const partsOf = (c?: ConstellationDetail) => c?.[part] ?? [];
  const known = new Set(partsOf(useCx.getState().details[cid]).map(({ id }) => id));
  return makeOnce([part, cid, fields], add, async () => {
    const result = await cx.get(cid);
    if (!result.ok) return result;
    const isThere = partsOf(result.data.constellation).some(
      (one) => one.name === fields.name && !known.has(one.id),
    );
    return { ok: true, data: isThere ? result.data : undefined };
  });
}
