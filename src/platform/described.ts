import type { AccessibilityProps } from 'react-native';

/**
 * Ties a field to the text that stands by it, drawn with `id` as its `nativeID`: what is wrong with the field, or what
 * it takes. A phone's screen reader is given the text itself.
 */
export const described = (_id: string, text?: string | null, _isWrong?: boolean): AccessibilityProps =>
  text ? { accessibilityHint: text } : {};
