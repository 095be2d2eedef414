import type { TextInputProps } from 'react-native';

/** On a phone, the keyboard's Return begins a new line. */
export const sendKey = (_send: () => void): TextInputProps => ({});
