/*
 * Keeps the box of each view by its tag and answers from that whoever measures. `measureAgain`
 * only marks the boxes as stale; the next `boxOf` lays everything out again, so many changes in a
 * row cost one layout. `tellPlaces` then sends the app the places that differ from those it was
 * last told.
 */
import { HEIGHT, INSETS, WIDTH } from './device';
import { type Box, layOut } from './layout';
import { around, type Drawn, drawn, offsets, roots, send } from './tree';

/** Where everything on the screen stands. */

type Tell = (...box: number[]) => void;

const NOWHERE: Box = { x: 0, y: 0, left: 0, top: 0, width: 0, height: 0 };
let boxes = new Map<number, Box>();
let isStale = true;

/** After whatever moves something. */
export const measureAgain = () => {
  isStale = true;
};

export function boxOf({ tag }: Drawn): Box {
  if (isStale) boxes = layOut(roots(), offsets, boxes);
  isStale = false;
  // A view without a box has no size and stands at 0, 0.
  return boxes.get(tag) ?? NOWHERE;
}

/** Where it's seen: what it stands in may have been moved. */
function seenAt(node: Drawn) {
  const moves = around(node).flatMap(({ props }) => props.transform ?? []);
  // Only plain distances count. Other steps of a transform, and percentages, add 0.
  const sum = (axis: string) => moves.reduce((all, move) => all + (Number(move[axis]) || 0), 0);
  const { x, y } = boxOf(node);
  return { x: x + sum('translateX'), y: y + sum('translateY') };
}

export const measuring = {
  measure(node: Drawn, tell: Tell) {
    const { left, top, width, height } = boxOf(node);
    const { x, y } = seenAt(node);
    tell(left, top, width, height, x, y);
  },
  /** Android counts from below the status bar. */
  measureInWindow(node: Drawn, tell: Tell) {
    const { x, y, width, height } = boxOf(node);
    tell(x, y - INSETS.top, width, height);
  },
  measureLayout(node: Drawn, within: Drawn, _failed: unknown, tell: Tell) {
    // Both stand on the same screen, so the difference is the place within: 120 and 100 give 20.
    const [{ x, y, width, height }, from] = [boxOf(node), boxOf(within)];
    tell(x - from.x, y - from.y, width, height);
  },
  getBoundingClientRect(node: Drawn) {
    const { x, y, width, height } = boxOf(node);
    return [x, y, width, height];
  },
};

const told = new Map<number, string>();

/** Tells the app of every view that changed its place. */
export function tellPlaces() {
  for (const node of drawn()) {
    const { tag, type, props } = node;
    const isFrame = type === 'RNCSafeAreaProvider';
    if (!props.onLayout && !isFrame) continue;
    const { left: x, top: y, width, height } = boxOf(node);
    const layout = { x, y, width, height };
    const place = JSON.stringify(layout);
    if (told.get(tag) === place) continue;
    // Noted before sending, so a handler that leads back here doesn't get the same place again.
    told.set(tag, place);
    if (props.onLayout) send(node, 'topLayout', { layout });
    const frame = { x: 0, y: 0, width: WIDTH, height: HEIGHT };
    if (isFrame) send(node, 'topInsetsChange', { insets: INSETS, frame });
  }
}
