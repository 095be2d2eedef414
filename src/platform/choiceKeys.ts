import type { TextInputProps } from 'react-native';

export const hasChoiceKeys = false;

/** A phone tells a text field of its arrows too late to keep them from moving the caret. */
export const choiceKeys = (
  _listId: string,
  _chosenId: string | undefined,
  _move: (by: 1 | -1) => void,
  _take: () => void,
): TextInputProps => ({});
