import { Keyboard, type KeyboardMetrics } from 'react-native';
import { create } from 'zustand';
import { nativeModule } from './nativeModule';

/** A floating keyboard covers nothing, and is reported as lower than that. */
const heightOf = (keyboard?: KeyboardMetrics) => Math.max(0, keyboard?.height ?? 0);

const useHeight = create(() => heightOf(Keyboard.metrics()));
const set = (height: number) => useHeight.setState(height, true);

// From the start: who asks only once the keyboard opens would miss that.
Keyboard.addListener('keyboardDidShow', (event) => set(heightOf(event.endCoordinates)));
Keyboard.addListener('keyboardDidHide', () => set(0));
nativeModule?.addListener('keyboardHeight', ({ height }) => set(Number(height)));

/** How far the keyboard reaches above the system's own bar at the window's bottom, 0 while there is none. */
export const useKeyboardHeight = (): number => useHeight();
