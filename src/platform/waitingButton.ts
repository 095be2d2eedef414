import type { PressableProps } from 'react-native';

/** For a button that can't be pressed just now, but will be again soon: the keyboard's focus stays on it meanwhile. */
export const waitingButton = (waiting: boolean): PressableProps => ({ 'aria-disabled': waiting });
