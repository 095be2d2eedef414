import type {
  AccessibilityProps,
  GestureResponderEvent,
  PressableProps,
  View,
  ViewProps,
  ViewStyle,
} from 'react-native';

/** In a browser, screen readers tell of pressed buttons, and pass over selected ones. */
export const chosenButton = (chosen?: boolean) => ({ 'aria-pressed': chosen }) as AccessibilityProps;

/** React Native's name for it would take the focus away, so the element is told itself. */
export const waitingButton = (waiting: boolean) =>
  ({
    ref: (element: HTMLElement | null) => element?.setAttribute('aria-disabled', String(waiting)),
  }) as unknown as PressableProps;

/** For a button that follows the finger by itself: what a key or a screen reader does to it, which hold nothing. */
export const heldButton = (press: () => void): object => ({
  tabIndex: 0,
  onClick: (event: MouseEvent) => {
    if (event.detail === 0) press();
  },
  onKeyDown: (event: KeyboardEvent) => {
    if (event.repeat || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    press();
  },
  // A resting finger would open the browser's menu.
  onContextMenu: (event: Event) => event.preventDefault(),
});

/** A finger that slides on it neither scrolls nor selects. */
export const heldStyle = { touchAction: 'none', userSelect: 'none', cursor: 'pointer' } as ViewStyle;

/** Takes the focus if what had it is gone. */
export const catchFocus = (button: View | null): void => {
  if (document.activeElement === document.body) button?.focus();
};

/** For buttons beside a text field: pressing one leaves the keyboard, and the selection, with the field. */
export const keepFocus: object = { onMouseDown: (event: Event) => event.preventDefault() };

/** For what only fingers and mice need: the Tab key passes over it. */
export const skipTab: object = { tabIndex: -1 };

/** For a group of choices that others hear of: arrow keys lead from one to the next, and none is taken by that. */
export const byPress: object = { dataSet: { byPress: '' } };

/** For a menu: arrow keys lead through its buttons. */
export const menuKeys: object = { dataSet: { menu: '' } };

const UP = ['ArrowRight', 'ArrowUp'];
const DOWN = ['ArrowLeft', 'ArrowDown'];

/** Lets a slider be moved without touching it: up by 1, down by -1. */
export const sliderKeys = (move: (by: 1 | -1) => void) =>
  ({
    onKeyDown(event: KeyboardEvent) {
      const isUp = UP.includes(event.key);
      if (!isUp && !DOWN.includes(event.key)) return;
      event.preventDefault();
      event.stopPropagation();
      move(isUp ? 1 : -1);
    },
  }) as ViewProps;

/** A real link: the browser shows its address, and opens or copies it as the user likes. */
export const linkText = (url: string, _onLongPress?: () => void) => ({
  href: url,
  hrefAttrs: { target: '_blank', rel: 'noopener noreferrer' },
});

/** On a link and in a text field the browser's own menu opens. A finger's long press has been dealt with, and is marked so. */
export const onRightClick = (open: () => void) =>
  ({
    onContextMenu: (event: MouseEvent) => {
      if (event.defaultPrevented || (event.target as Element).closest('a, input, textarea')) return;
      event.preventDefault();
      open();
    },
  }) as PressableProps;

/** A button hears of its own keys as clicks of no mouse. */
export const isKeyPress = (event: GestureResponderEvent) =>
  event.type === 'keyup' || (event.type === 'click' && (event as unknown as MouseEvent).detail === 0);

/** For the beginning of a drag: a mouse that is let go would press what is beneath it, too. */
export function pressNothing(): void {
  const drop = (event: Event) => event.stopPropagation();
  document.addEventListener('click', drop, true);
  document.addEventListener(
    'pointerup',
    () => setTimeout(() => document.removeEventListener('click', drop, true)),
    { capture: true, once: true },
  );
}
