import { cx } from '@/core/api';
import { whileSignedIn } from '@/core/late';
import { cardOrder, recount, refreshCards } from '@/core/stores/constellationLists';
import { cxSay, useCx } from '@/core/stores/constellations';
import { change } from '@/core/unsaved';

/** Whether it worked. */
export async function markRead(id: string) {
  const result = await whileSignedIn(cx.readAll(id));
  if (result.ok) recount(id);
  else cxSay(result.message);
  refreshCards();
  return result.ok;
}

/** In the list as it is now: it may have changed since the menu opened. */
export async function moveCard(id: string, by: 1 | -1) {
  const ids = useCx.getState().cards.map((card) => card.id);
  const from = ids.indexOf(id);
  const neighbour = ids[from + by];
  if (from < 0 || neighbour === undefined) return;
  ids[from] = neighbour;
  ids[from + by] = id;
  const result = await change(cardOrder, { ids }, () => cx.order(ids));
  if (!result.ok) cxSay(result.message);
  refreshCards();
}
