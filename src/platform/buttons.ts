import {
  type AccessibilityProps,
  type GestureResponderEvent,
  Linking,
  type PressableProps,
  type View,
  type ViewProps,
  type ViewStyle,
} from 'react-native';

/** For a button that stands for a choice: whether it is the chosen one. */
export const chosenButton = (chosen?: boolean): AccessibilityProps => ({ 'aria-selected': chosen });

/** For a button that can't be pressed just now, but will be again soon: the keyboard's focus stays on it meanwhile. */
export const waitingButton = (waiting: boolean): PressableProps => ({ 'aria-disabled': waiting });

/**
 * For a button that follows the finger by itself: what a key or a screen reader does to it, which hold nothing.
 * A phone tells of nothing else as a click.
 */
export const heldButton = (press: () => void): object => ({ focusable: true, onClick: press });

export const heldStyle: ViewStyle = {};

/** Takes the focus if what had it is gone. A phone finds the next thing by itself. */
export const catchFocus = (_button: View | null): void => {};

/** For buttons beside a text field. On a phone, pressing one leaves the keyboard with the field anyway. */
export const keepFocus: object = {};

/** For what only fingers and mice need. On a phone it would also keep a screen reader's double tap from arriving. */
export const skipTab: object = {};

/** For a group of choices that others hear of. Only a browser's arrow keys would take each one that they come to. */
export const byPress: object = {};

/** For a menu, through whose buttons a browser's arrow keys lead. A phone's find the next thing by themselves. */
export const menuKeys: object = {};

/** Lets a slider be moved without touching it: up by 1, down by -1. */
export const sliderKeys = (move: (by: 1 | -1) => void): ViewProps => ({
  accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
  onAccessibilityAction: ({ nativeEvent }) => move(nativeEvent.actionName === 'increment' ? 1 : -1),
});

/** Makes a piece of text, or whatever else takes presses, a link that opens outside the app. */
export const linkText = (url: string, onLongPress?: () => void) => ({
  accessibilityRole: 'link' as const,
  onPress: () => {
    Linking.openURL(url).catch(() => {});
  },
  onLongPress,
});

/** A right click or the menu key; a phone has neither. */
export const onRightClick = (_open: () => void): PressableProps => ({});

/** Whether a press came from the Enter key; a phone can't tell. */
export const isKeyPress = (_event: GestureResponderEvent) => false;

/** A finger that has dragged something presses nothing when it's lifted. */
export function pressNothing(): void {}
