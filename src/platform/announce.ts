import { AccessibilityInfo } from 'react-native';

/** Has a screen reader say something once it's done with what it is saying. */
export const announce = (text: string) => AccessibilityInfo.announceForAccessibility(text);
