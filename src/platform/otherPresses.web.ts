import type { GestureResponderEvent, PressableProps } from 'react-native';

/** On a link and in a text field the browser's own menu opens. A finger's long press has been dealt with, and is marked so. */
export const onRightClick = (open: () => void) =>
  ({
    onContextMenu: (event: MouseEvent) => {
      if (event.defaultPrevented || (event.target as Element).closest('a, input, textarea')) return;
      event.preventDefault();
      open();
    },
  }) as PressableProps;

/** A button hears of its own keys as clicks of no mouse. */
export const isKeyPress = (event: GestureResponderEvent) =>
  event.type === 'keyup' || (event.type === 'click' && (event as unknown as MouseEvent).detail === 0);
