import type { ConstellationDetail } from '@/core/constellationRecords';
import type { ApiResult } from '@/core/http';
import { isSame } from '@/core/keepSame';
import { constellationAt, reloadDetail } from '@/core/stores/constellationDetails';
import { runDetail } from '@/core/stores/runDetail';
import { change, type Wanted, withChange, withoutUnsaved } from '@/core/unsaved';

/**
 * For what several people may put in order at once. The server takes the whole order, so what I have moved is put where it
 * belongs among all others as they stand by then.
 */

export const idsOf = (items: readonly { id: string }[]) => items.map(({ id }) => id);
export const without = (id: string, ids: string[]) => ids.filter((other) => other !== id);

/** Moves one of `ids` under the last of those `above` that is among them. */
export function putUnder(above: string[], id: string, ids: string[]) {
  if (!ids.includes(id)) return ids;
  const others = without(id, ids);
  const nearest = above.findLast((other) => others.includes(other));
  const at = nearest ? others.indexOf(nearest) + 1 : 0;
  return [...others.slice(0, at), id, ...others.slice(at)];
}

export const newest = (c: ConstellationDetail) => constellationAt(c.id).getState() ?? c;

/** Shows a change of an order at once, and saves that. An older one would put back what somebody else has moved. */
export async function saveInOrder<Order>(
  c: ConstellationDetail,
  wanted: Wanted<ConstellationDetail>,
  orderIn: (c: ConstellationDetail) => Order,
  send: (order: Order) => Promise<ApiResult<{ constellation: ConstellationDetail }>>,
) {
  const said = () => withoutUnsaved(c.id, newest(c));
  // Without my later moves: over an order that has them already, this one would move something else.
  const moved = () => orderIn(withChange(said(), wanted));
  async function save() {
    const known = [orderIn(said()), moved()];
    const result = await send(moved());
    // Another's order came before this answer, and mine may have undone it.
    const isOlder = !known.some((order) => isSame(orderIn(said()), order));
    return result.ok && isOlder ? send(moved()) : result;
  }
  const isSaved = await runDetail(change(constellationAt(c.id), wanted, save));
  if (!isSaved) reloadDetail(c.id);
}
