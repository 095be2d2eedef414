import type { AccessibilityProps } from 'react-native';

/** For a button that stands for a choice: whether it is the chosen one. */
export const chosenButton = (chosen?: boolean): AccessibilityProps => ({ 'aria-selected': chosen });
