import { fieldInUse } from './keyboard';
import type { Offset } from './layout';
import { boxOf, measureAgain } from './places';
import { around, type Drawn, drawn, isList, latest, offsets, send } from './tree';

/** Lists scroll as Android's do. */

const START = { x: 0, y: 0 };
const offsetOf = ({ tag }: Drawn) => offsets.get(tag) ?? START;
const contentOf = ({ children }: Drawn) => children.at(-1);

function tell(list: Drawn, event: string) {
  const [{ width, height }, inside] = [boxOf(list), boxOf(contentOf(list) ?? list)];
  const contentSize = { width: inside.width, height: inside.height };
  const layoutMeasurement = { width, height };
  send(list, event, { contentOffset: offsetOf(list), contentSize, layoutMeasurement, zoomScale: 1 });
}

/** As far as there is something. */
export function scrollTo(list: Drawn, { x, y }: Offset) {
  const content = contentOf(list);
  if (!content) return;
  const [{ width, height }, inside] = [boxOf(list), boxOf(content)];
  const offset = {
    x: Math.max(0, Math.min(x, inside.width - width)),
    y: Math.max(0, Math.min(y, inside.height - height)),
  };
  if (JSON.stringify(offset) === JSON.stringify(offsetOf(list))) return;
  offsets.set(list.tag, offset);
  measureAgain();
  tell(list, 'topScroll');
}

/** By a finger. */
export function drag(list: Drawn, by: Offset) {
  const { x, y } = offsetOf(list);
  tell(list, 'topScrollBeginDrag');
  scrollTo(list, { x: x + by.x, y: y + by.y });
  tell(list, 'topScrollEndDrag');
  tell(list, 'topMomentumScrollEnd');
}

/** The first row that is seen in a list, which keeps it in place whatever comes above. */
type Anchor = { list: number; row: number; top: number };
let anchors: Anchor[] | null = null;

function anchorOf(list: Drawn): Anchor[] {
  const from = list.props.maintainVisibleContentPosition?.minIndexForVisible;
  if (from === undefined) return [];
  const rows = contentOf(list)?.children.slice(from) ?? [];
  const isSeen = (row: Drawn) => boxOf(row).top + boxOf(row).height > offsetOf(list).y;
  const row = rows.find(isSeen) ?? rows.at(-1);
  return row ? [{ list: list.tag, row: row.tag, top: boxOf(row).top }] : [];
}

/** To be called before something else is drawn. */
export function holdLists() {
  anchors ??= drawn().filter(isList).flatMap(anchorOf);
}

type Begun = { offset?: string; waits?: Offset; size?: string };
/** Where each list was asked to begin: it goes there once it has a size and something in it. */
const begun = new Map<number, Begun>();

function begin(list: Drawn) {
  const { tag, props } = list;
  const { width, height } = boxOf(list);
  const content = contentOf(list);
  const hasContent = !!content && boxOf(content).width > 0 && boxOf(content).height > 0;
  const { offset, waits, size } = begun.get(tag) ?? {};
  const now: Begun = { offset: JSON.stringify(props.contentOffset), waits, size: `${width} ${height}` };
  begun.set(tag, now);
  if (now.offset !== offset) now.waits = props.contentOffset ?? START;
  const isDue = now.size !== size || (now.offset !== offset && size !== undefined);
  if (hasContent && isDue && now.waits) {
    scrollTo(list, now.waits);
    now.waits = undefined;
  }
}

/** To be called after something else was drawn. */
export function settleLists() {
  for (const list of drawn().filter(isList)) {
    begin(list);
    // There may be less than before.
    scrollTo(list, offsetOf(list));
  }
  for (const { list: tag, row, top } of anchors ?? []) {
    const [list, kept] = [latest({ tag }), latest({ tag: row })];
    const moved = kept ? boxOf(kept).top - top : 0;
    if (list && moved !== 0) scrollTo(list, { ...offsetOf(list), y: offsetOf(list).y + moved });
  }
  anchors = null;
}

/** Scrolls until a view is seen in the list that it stands in. */
export function reveal(view: Drawn) {
  const list = around(view).find(isList);
  if (!list) return;
  const [{ y, height }, window] = [boxOf(view), boxOf(list)];
  const hiddenBelow = Math.max(0, y + height - window.y - window.height);
  const hiddenAbove = Math.max(0, window.y - y);
  scrollTo(list, { ...offsetOf(list), y: offsetOf(list).y + hiddenBelow - hiddenAbove });
}

let lastRoom = '';

/** A field is shown as it comes into use, and again when there is less room for it. */
export function showField() {
  const field = fieldInUse();
  const list = field && around(field).find(isList);
  const room = list ? `${field.tag} ${boxOf(list).height}` : '';
  if (field && room !== lastRoom) reveal(field);
  lastRoom = room;
}
