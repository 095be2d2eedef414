/*
 * Plays the part of the phone's gesture recognizer: handlers are registered through `recognizer`,
 * kept by tag in one shared map, and a swipe is then tried against them. `swipe` walks outward
 * from the touched view and stops at the first one that takes the movement, be it a list that
 * scrolls that way or a view with a fitting pan gesture. Such a gesture is told of a whole pan,
 * from its beginning to its end.
 */
import type { Offset } from './layout';
import { drag } from './lists';
import { tellMover } from './motion';
import { boxOf } from './places';
import { touch } from './screen';
import { around, type Drawn, isList, type Props } from './tree';
import { emit } from './world';

/** What a finger does where the app listens for gestures: it's the phone that recognizes them. */

type Gesture = { tag: number; kind: string; config: Props; view?: number; isMoving?: boolean };
const gestures = new Map<number, Gesture>();

export const recognizer = {
  createGestureHandler: (kind: string, tag: number, config: Props) =>
    void gestures.set(tag, { tag, kind, config }),
  updateGestureHandler(tag: number, config: Props) {
    // The entry is changed in place, so the view that it was attached to stays. An unknown tag is
    // ignored.
    const gesture = gestures.get(tag);
    if (gesture) gesture.config = config;
  },
  attachGestureHandler(tag: number, view: number, action: number) {
    const gesture = gestures.get(tag);
    if (gesture) Object.assign(gesture, { view, isMoving: action === 1 });
  },
  dropGestureHandler: (tag: number) => void gestures.delete(tag),
};

const [BEGAN, ACTIVE, END] = [2, 4, 5];

/** It can ask for a way in one direction, and give up after one in the other. */
function wants({ kind, config }: Gesture, by: Offset) {
  if (kind !== 'PanGestureHandler' || config.enabled === false) return false;
  // A swipe of x -80 and y 10 gives axis X and end Start, so `failOffsetXStart` refuses it and
  // `activeOffsetXStart` accepts it. Only whether an offset is set counts, not how large it is.
  const axis = Math.abs(by.x) > Math.abs(by.y) ? 'X' : 'Y';
  const way = by[axis === 'X' ? 'x' : 'y'];
  const end = way < 0 ? 'Start' : 'End';
  if (config[`failOffset${axis}${end}`] !== undefined) return false;
  const asked = ['XStart', 'XEnd', 'YStart', 'YEnd'].filter(
    (side) => config[`activeOffset${side}`] !== undefined,
  );
  return asked.length === 0 || asked.includes(`${axis}${end}`);
}

function tell({ tag, isMoving }: Gesture, view: Drawn, name: string, event: object) {
  const told = { handlerTag: tag, numberOfPointers: 1, pointerType: 0, ...event };
  if (isMoving) tellMover(view, name, told);
  else emit(name, told);
}

const scrolls = (view: Drawn, by: Offset) =>
  isList(view) &&
  view.props.scrollEnabled !== false &&
  !view.props.horizontal === Math.abs(by.y) > Math.abs(by.x);

/** Moves a finger over a view: what lies innermost and wants that moves, be it a list. */
export function swipe(from: Drawn, by: Offset) {
  // Until somebody takes it, the touch is for what lies under the finger.
  touch(from, true);
  touch(from, false, true);
  for (const view of around(from)) {
    if (scrolls(view, by)) return drag(view, { x: -by.x, y: -by.y });
    const gesture = [...gestures.values()].find((one) => one.view === view.tag && wants(one, by));
    if (!gesture) continue;
    const { x, y, width, height } = boxOf(view);
    // The finger starts in the view's middle: where that is 200 wide and stands at x 20, a swipe
    // of 100 has at part 0.2 a translationX of 20, an x of 120 and an absoluteX of 140.
    const at = (part: number) => {
      const [translationX, translationY] = [by.x * part, by.y * part];
      const [inX, inY] = [width / 2 + translationX, height / 2 + translationY];
      const velocity = { velocityX: by.x * 4, velocityY: by.y * 4 };
      return {
        x: inX,
        y: inY,
        absoluteX: x + inX,
        absoluteY: y + inY,
        translationX,
        translationY,
        ...velocity,
      };
    };
    const change = (oldState: number, state: number, part: number) =>
      tell(gesture, view, 'onGestureHandlerStateChange', { oldState, state, ...at(part) });
    // A pan becomes active before its updates come, and ends where the last of them was.
    change(0, BEGAN, 0);
    change(BEGAN, ACTIVE, 0.2);
    for (const part of [0.4, 0.7, 1])
      tell(gesture, view, 'onGestureHandlerEvent', { state: ACTIVE, ...at(part) });
    change(ACTIVE, END, 1);
    return;
  }
}
