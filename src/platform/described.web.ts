import type { AccessibilityProps } from 'react-native';

/**
 * Ties a field to the text that stands by it, drawn with `id` as its `nativeID`: what is wrong with the field, or what
 * it takes.
 */
export const described = (id: string, text?: string | null, isWrong?: boolean) =>
  (text ? { 'aria-describedby': id, 'aria-invalid': isWrong || undefined } : {}) as AccessibilityProps;
