import type { ViewProps } from 'react-native';
import type { Place } from './place';

const PRESSES = ['Enter', ' ', 'ContextMenu', 'F10'];

/** The newest of what was pressed, and what had been before. */
let pressed: Element[] = [];
/** The address of the screen on which it was. */
let pressedAt = '';

/** What the user pressed last, so that a menu can open beside it. What went with its sheet counts no longer. */
export function pressedPlace(): Place | null {
  const last = pressed.find((element) => element.isConnected);
  // Where it led to another screen, nothing stands beside it there.
  if (!last || window.location.pathname !== pressedAt) return null;
  const { x, y, width: w, height: h } = last.getBoundingClientRect();
  // Out of sight meanwhile, as on a screen that another one covers.
  return w > 0 && h > 0 ? { x, y, w, h } : null;
}

const note = (target: EventTarget | null) => {
  const element = (target as Element | null)?.closest?.('[tabindex], button, a');
  pressed = element ? [element, ...pressed.slice(0, 2)] : [];
  pressedAt = window.location.pathname;
};

/** For the view around everything that counts as pressed. */
export const notesPresses = {
  onPointerDown: ({ target }: PointerEvent) => note(target),
  // Of any other key, as of a shortcut, nothing stands beside.
  onKeyDownCapture: ({ key, target }: KeyboardEvent) => note(PRESSES.includes(key) ? target : null),
} as unknown as ViewProps;
