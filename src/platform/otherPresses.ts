import type { GestureResponderEvent, PressableProps } from 'react-native';

/** A right click or the menu key; a phone has neither. */
export const onRightClick = (_open: () => void): PressableProps => ({});

/** Whether a press came from the Enter key; a phone can't tell. */
export const isKeyPress = (_event: GestureResponderEvent) => false;
