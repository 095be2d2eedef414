import type { View, ViewProps } from 'react-native';

/** For long lists: dragging one puts the keyboard away. */
export const dragHidesKeyboard = { keyboardDismissMode: 'on-drag' } as const;

/** For long lists: a tap reaches its row while the keyboard is open. */
export const tapsWithKeyboard = { keyboardShouldPersistTaps: 'handled' } as const;

/** For long lists whose rows take no focus. On a phone there is nothing to do. */
export const scrollsByKeys: object = {};

/** For long lists of buttons, of which a browser's Tab key would stop at each. */
export const arrowsLead: object = {};

/** For what scrolls up and down within a gesture that waits for drags to the side. A phone tells them apart by itself. */
export const sidewaysDrags: object = {};

/** The phone moves all rows of a list to their new places by itself. */
export const rowsGlide = true;

/** The phone takes the touch from the rows and from what scrolls them, once one is dragged. */
export const guardDrag =
  (_column: View | null, _isDragging: () => boolean): (() => void) =>
  () => {};

/** Keys that move a row. A phone's screen reader offers its actions instead. */
export const moveKeys = (_move: (by: 1 | -1) => void): ViewProps => ({});
