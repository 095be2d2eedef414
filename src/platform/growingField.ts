import type { TextStyle } from 'react-native';

/** Lets a text field of several lines grow with its text. On a phone every one does. */
export const growingField: TextStyle = {};

/** Cuts a long placeholder, which would wrap, to this height. */
export const oneLine = (height: number): TextStyle => ({ maxHeight: height, overflow: 'hidden' });
