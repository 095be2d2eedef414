import type { View } from 'react-native';

/** Hiding a part from accessibility, as `Reachable` does, is all that the phone's screen reader needs. */
export const setReachable = (
  _part: View | null,
  _reachable: boolean,
  _takesKeyboard?: boolean | 'atOnce',
): (() => void) | undefined => undefined;
export const shutOffAround = (_sheet: View | null) => () => {};
export const beginAt = (_id: string) => () => {};
export const moveKeyboardTo = (_id: string) => {};
export const followKeyboard = () => () => {};
