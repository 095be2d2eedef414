import { type RefObject, useLayoutEffect } from 'react';
import type { View, ViewStyle } from 'react-native';
import { setNativeProps, useAnimatedReaction, useAnimatedRef } from 'react-native-reanimated';

/**
 * Moves a plain view as `style` says, a worklet. What an animated view needs takes much of the time to draw a row: of
 * those that seldom move, it's made by what is drawn only for the first time. The view isn't to be flattened.
 */
export function useMoved(view: RefObject<View | null>, style: () => ViewStyle) {
  const moved = useAnimatedRef<View>();
  useLayoutEffect(() => {
    if (view.current) moved(view.current);
  }, [view, moved]);
  useAnimatedReaction(style, (now) => setNativeProps(moved, now));
}
