import { cx } from '@/core/api';
import type { Category, ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { isSame } from '@/core/keepSame';
import { layoutOf } from '@/core/nebulaSections';
import type { Wanted } from '@/core/unsaved';
import { movedTo } from '@/rules/gates';
import { idsOf, newest, putUnder, saveInOrder, without } from '../kit/order';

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

/** Shows at once where a nebula was dropped. All others stay where they are by now: somebody else may be moving them. */
export async function saveOrder(c: ConstellationDetail, rowIds: string[]) {
  const before = idsOf(rowsOf(c));
  const dropped = placesIn(rowIds).find(({ id }) => isSame(without(id, before), without(id, rowIds)));
  if (!dropped) return;
  const { id, categoryId } = dropped;
  const above = rowIds.slice(0, rowIds.indexOf(id));
  const nebulas = (saved: Nebula[]) => {
    const { categories } = newest(c);
    const rows = idsOf(rowsOf({ nebulas: saved, categories }));
    const inside = idsOf(placesIn(rows).filter((place) => place.categoryId === categoryId));
    // One that was taken to another category meanwhile would take this one along.
    const near = above.filter((row) => row === HEADER + categoryId || inside.includes(row));
    const order = idsOf(placesIn(putUnder(near, id, rows)));
    return saved.map((nebula) => ({
      ...nebula,
      position: order.indexOf(nebula.id),
      ...(nebula.id === id && movedTo(categoryId, nebula, categories)),
    }));
  };
  await saveLayout(c, { nebulas });
}

export function moveCategory(c: ConstellationDetail, { id }: Category, by: 1 | -1) {
  const ids = idsOf(inOrder(c.categories));
  const above = without(id, ids).slice(0, ids.indexOf(id) + by);
  const categories = (saved: Category[]) => {
    const order = putUnder(above, id, idsOf(inOrder(saved)));
    return saved.map((category) => ({ ...category, position: order.indexOf(category.id) }));
  };
  return saveLayout(c, { categories });
}

const layoutIn = (c: ConstellationDetail) =>
  [idsOf(inOrder(c.categories)), placesIn(idsOf(rowsOf(c)))] as const;

const saveLayout = (c: ConstellationDetail, wanted: Wanted<ConstellationDetail>) =>
  saveInOrder(c, wanted, layoutIn, (layout) => cx.layout(c.id, ...layout));
