import type { AccessibilityProps, TextInputProps, TextStyle, View, ViewProps, ViewStyle } from 'react-native';

/**
 * Ties a field to the text that stands by it, drawn with `id` as its `nativeID`: what is wrong with the field, or what
 * it takes. A phone's screen reader is given the text itself.
 */
export const described = (_id: string, text?: string | null, _isWrong?: boolean): AccessibilityProps =>
  text ? { accessibilityHint: text } : {};

/** The colour of a text field's caret. A phone also lays it over selected text, which has to stay readable. */
export const fieldColors = (color: string): TextInputProps => ({
  cursorColor: color,
  selectionHandleColor: color,
  selectionColor: `${color}55`,
});

/** Lets a text field of several lines grow with its text. On a phone every one does. */
export const growingField: TextStyle = {};

/** Cuts a long placeholder, which would wrap. Its second line would begin to show in the field's padding. */
export const oneLine = (line: number, gap: number): TextStyle => ({
  minHeight: line + gap,
  maxHeight: line + gap,
  paddingBottom: 0,
  marginBottom: 2 * gap,
  overflow: 'hidden',
});

/** A text field that something else covers for a while. It isn't seen, and the phone's keyboard stays open for it. */
export const coveredField: ViewStyle = { opacity: 0 };

/** On a phone, the keyboard's Return begins a new line. */
export const sendKey = (_send: () => void): TextInputProps => ({});

/** Only a browser has keys for it. */
export const searchKeys: ViewProps = {};

export const hasChoiceKeys = false;
export const scrollTo = (_row: View | null): void => {};

/** A phone tells a text field of its arrows too late to keep them from moving the caret. */
export const choiceKeys = (
  _listId: string,
  _chosenId: string | undefined,
  _move: (by: 1 | -1) => void,
  _take: () => void,
): TextInputProps => ({});
