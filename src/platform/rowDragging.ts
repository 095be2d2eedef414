import type { View, ViewProps } from 'react-native';

/** The phone takes the touch from the rows and from what scrolls them, once one is dragged. */
export const guardDrag =
  (_column: View | null, _isDragging: () => boolean): (() => void) =>
  () => {};

/** Keys that move a row. A phone's screen reader offers its actions instead. */
export const moveKeys = (_move: (by: 1 | -1) => void): ViewProps => ({});
