import type { View, ViewProps } from 'react-native';

/** Only a phone has a keyboard to put away. */
export const dragHidesKeyboard = {};

/** A tap reaches its row anyway. Lists would write the phone's property into the page. */
export const tapsWithKeyboard = {};

/** For long lists whose rows take no focus: the list itself does, so that the arrow keys scroll it. */
export const scrollsByKeys: object = { tabIndex: 0 };

/** For long lists of buttons: arrow keys lead from one to the next, and the Tab key to what stands after them all. */
export const arrowsLead: object = { dataSet: { longList: '' } };

/** What scrolls takes a finger's drags to every side, whatever was said around it. */
export const sidewaysDrags: object = { touchAction: 'pan-y' };

/**
 * A browser would measure every row at every change, also behind an open chat. Messages that come quickly to several
 * chats then make React give up.
 */
export const rowsGlide = false;

/** While a row is dragged, its column neither scrolls under the finger nor opens the row when that is lifted. */
export function guardDrag(column: View | null, isDragging: () => boolean): () => void {
  const element = column as unknown as HTMLElement;
  let isOver = 0;
  const lifted = () => {
    if (!isDragging()) return;
    // The click comes after the drag has ended.
    clearTimeout(isOver);
    isOver = window.setTimeout(() => {
      isOver = 0;
    });
  };
  const keep = (event: Event) => {
    if (!isDragging() && isOver === 0 && !endsElsewhere(event)) return;
    event.preventDefault();
    if (event.type === 'click') event.stopPropagation();
  };
  element.addEventListener('pointerup', lifted, true);
  for (const type of KEPT) element.addEventListener(type, keep, { capture: true, passive: false });
  return () => {
    element.removeEventListener('pointerup', lifted, true);
    for (const type of KEPT) element.removeEventListener(type, keep, true);
  };
}

/** A row that was pressed gets the click wherever the mouse is let go, because the gesture holds on to it. */
function endsElsewhere(event: Event) {
  if (event.type !== 'click') return false;
  const { clientX, clientY, detail, target } = event as MouseEvent;
  const pressed = (target as Element).closest('[role="button"], [role="link"]');
  // Keys click without a place.
  return detail > 0 && !!pressed && !pressed.contains(document.elementFromPoint(clientX, clientY));
}

const KEPT = ['touchmove', 'touchend', 'click'];

const STEPS: Record<string, 1 | -1> = { ArrowUp: -1, ArrowDown: 1 };

/** Lets Alt and an arrow move the row that has the focus. */
export const moveKeys = (move: (by: 1 | -1) => void) =>
  ({
    onKeyDown(event: KeyboardEvent) {
      const by = event.altKey ? STEPS[event.key] : undefined;
      if (!by) return;
      event.preventDefault();
      move(by);
    },
  }) as ViewProps;
