import type { ViewStyle } from 'react-native';

/**
 * For a button that follows the finger by itself: what a key or a screen reader does to it, which hold nothing.
 * A phone tells of nothing else as a click.
 */
export const heldButton = (press: () => void): object => ({ focusable: true, onClick: press });

export const heldStyle: ViewStyle = {};
