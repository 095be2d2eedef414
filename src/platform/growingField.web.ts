import type { TextStyle } from 'react-native';

export const growingField = { fieldSizing: 'content' } as TextStyle;

/** Cuts a long placeholder, which would wrap. */
export const oneLine = (_height: number) =>
  ({ whiteSpace: 'nowrap', overflow: 'hidden', textOverflow: 'ellipsis' }) as TextStyle;
