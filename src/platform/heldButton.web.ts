import type { View, ViewStyle } from 'react-native';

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
