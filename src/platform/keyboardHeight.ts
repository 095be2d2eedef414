import { useEffect, useState } from 'react';
import { Keyboard, type KeyboardMetrics } from 'react-native';

/** A floating keyboard covers nothing, and is reported as lower than that. */
const heightOf = (keyboard?: KeyboardMetrics) => Math.max(0, keyboard?.height ?? 0);

/** How far the keyboard reaches above the system's own bar at the window's bottom, 0 while there is none. */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(() => heightOf(Keyboard.metrics()));
  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardDidShow', (event) => setHeight(heightOf(event.endCoordinates))),
      Keyboard.addListener('keyboardDidHide', () => setHeight(0)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, []);
  return height;
}
