import type { TextInputProps } from 'react-native';

/** The colour of a text field's caret. A phone also lays it over selected text, which has to stay readable. */
export const fieldColors = (color: string): TextInputProps => ({
  cursorColor: color,
  selectionHandleColor: color,
  selectionColor: `${color}55`,
});
