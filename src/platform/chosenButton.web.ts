import type { AccessibilityProps } from 'react-native';

/** In a browser, screen readers tell of pressed buttons, and pass over selected ones. */
export const chosenButton = (chosen?: boolean) => ({ 'aria-pressed': chosen }) as AccessibilityProps;
