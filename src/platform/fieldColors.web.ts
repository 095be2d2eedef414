import type { TextInputProps } from 'react-native';

/** The colour of a text field's caret. */
export const fieldColors = (color: string): TextInputProps => ({ selectionColor: color });
