import { cx } from '@/core/api';
import type { Category, ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { layoutOf } from '@/core/nebulaSections';
import { constellationAt, reloadDetail } from '@/core/stores/constellationDetails';
import { runDetail } from '@/core/stores/runDetail';
import { change } from '@/core/unsaved';
import { movedTo } from '@/rules/gates';

/** A category's header, or a nebula. */
type LayoutRow =
  | { id: string; category: Category; nebula?: undefined }
  | { id: string; nebula: Nebula; category?: undefined };

const HEADER = 'cat:';

export const inOrder = (categories: Category[]) => [...categories].sort((a, b) => a.position - b.position);

/** Each category is followed by its nebulas. Those without one come first. */
export const rowsOf = (c: Pick<ConstellationDetail, 'nebulas' | 'categories'>): LayoutRow[] =>
  layoutOf(c).flatMap(({ id, nebulas }) => {
    const category = c.categories.find((one) => one.id === id);
    const rows = nebulas.map((nebula) => ({ id: nebula.id, nebula }));
    return category ? [{ id: HEADER + id, category }, ...rows] : rows;
  });

type Placed = Pick<Nebula, 'id' | 'categoryId'>;

/** Where the nebulas are once the rows stand in this order: in the category whose header is above them. */
export function placesIn(rowIds: string[]): Placed[] {
  let categoryId: string | null = null;
  const placed: Placed[] = [];
  for (const id of rowIds) {
    if (id.startsWith(HEADER)) categoryId = id.slice(HEADER.length);
    else placed.push({ id, categoryId });
  }
  return placed;
}

/** Shows a new order at once. A refused one goes back to how it was. */
export async function saveOrder({ id, categories }: ConstellationDetail, rowIds: string[]) {
  const placed = placesIn(rowIds);
  const wanted = {
    nebulas: (saved: Nebula[]) =>
      saved.map((nebula) => {
        const position = placed.findIndex(({ id }) => id === nebula.id);
        const place = placed[position];
        return place ? { ...nebula, position, ...movedTo(place.categoryId, nebula, categories) } : nebula;
      }),
  };
  const order = inOrder(categories).map((category) => category.id);
  const isSaved = await runDetail(change(constellationAt(id), wanted, () => cx.layout(id, order, placed)));
  if (!isSaved) reloadDetail(id);
}

export function moveCategory(c: ConstellationDetail, category: Category, by: 1 | -1) {
  const ids = inOrder(c.categories).map(({ id }) => id);
  const from = ids.indexOf(category.id);
  ids.splice(from, 1);
  ids.splice(from + by, 0, category.id);
  const categories = (saved: Category[]) =>
    saved.map((one) => (ids.includes(one.id) ? { ...one, position: ids.indexOf(one.id) } : one));
  return runDetail(
    change(constellationAt(c.id), { categories }, () =>
      cx.layout(c.id, ids, placesIn(rowsOf(c).map(({ id }) => id))),
    ),
  );
}
