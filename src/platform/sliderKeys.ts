import type { ViewProps } from 'react-native';

/** Lets a slider be moved without touching it: up by 1, down by -1. */
export const sliderKeys = (move: (by: 1 | -1) => void): ViewProps => ({
  accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
  onAccessibilityAction: ({ nativeEvent }) => move(nativeEvent.actionName === 'increment' ? 1 : -1),
});
