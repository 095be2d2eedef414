import { Keyboard, type View } from 'react-native';

/** Something is about to cover a layer. The keyboard, which would take half of its room, goes away. */
export function keepFocusOf(_layer: View | null | undefined) {
  Keyboard.dismiss();
}

/** Hiding the layers beneath from accessibility is all that the phone's screen reader needs. */
export function shutOff(_layer: View | null | undefined, _covered: boolean) {}
export function focusLayer(_layer: View | null | undefined) {}
export const visitSheet = (_sheet: View | null) => () => {};
