import type { View } from 'react-native';

/** On the phone, hiding the layers beneath from accessibility is all that the screen reader needs. */
export function keepFocusOf(_layer: View | null | undefined) {}
export function shutOff(_layer: View | null | undefined, _covered: boolean) {}
export function focusLayer(_layer: View | null | undefined) {}
export const visitSheet = (_sheet: View | null) => () => {};
