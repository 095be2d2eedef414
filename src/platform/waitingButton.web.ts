import type { PressableProps } from 'react-native';

/** React Native's name for it would take the focus away, so the element is told itself. */
export const waitingButton = (waiting: boolean) =>
  ({
    ref: (element: HTMLElement | null) => element?.setAttribute('aria-disabled', String(waiting)),
  }) as unknown as PressableProps;
