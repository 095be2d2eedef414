import type { View, ViewStyle } from 'react-native';

/**
 * For a button that follows the finger by itself: what a key or a screen reader does to it, which hold nothing.
 * A phone tells of nothing else as a click.
 */
export const heldButton = (press: () => void): object => ({ focusable: true, onClick: press });

export const heldStyle: ViewStyle = {};

/** Takes the focus if what had it is gone. A phone finds the next thing by itself. */
export const catchFocus = (_button: View | null): void => {};
