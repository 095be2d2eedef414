import { type ComponentProps, useEffect } from 'react';
import { AccessibilityInfo, type ViewProps } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { create } from 'zustand';
import { once } from '@/core/once';

/** Overshoots a little and settles. */
export const OPEN_EASE = Easing.bezier(0.2, 0.9, 0.3, 1.15);
export const CLOSE_EASE = Easing.bezier(0.4, 0, 1, 1);
export const OPEN_MS = 240;
export const CLOSE_MS = 160;

/** Whether the phone asks for less motion. */
export const useReduceMotion = create<{ on: boolean }>()(() => ({ on: false }));
export const reduceMotion = () => useReduceMotion.getState().on;

export const watchReduceMotion = once(() => {
  const tell = (on: boolean) => useReduceMotion.setState({ on });
  AccessibilityInfo.addEventListener('reduceMotionChanged', tell);
  AccessibilityInfo.isReduceMotionEnabled().then(tell, () => {});
});

type RiseInProps = ViewProps & Pick<ComponentProps<typeof Animated.View>, 'layout'>;

/** How dialog cards and sheets come in. With less motion wanted they only fade. */
export function RiseIn({ style, ...view }: RiseInProps) {
  const opacity = useSharedValue(0);
  const below = useSharedValue(40);
  useEffect(() => {
    // Soon opaque: text that shines through what comes in can't be read, nor can what lies over it.
    const easing = Easing.out(Easing.cubic);
    opacity.set(withTiming(1, { duration: 180, easing, reduceMotion: ReduceMotion.Never }));
    below.set(withTiming(0, { duration: OPEN_MS, easing: OPEN_EASE }));
  }, [opacity, below]);
  const rising = useAnimatedStyle(() => ({
    opacity: opacity.get(),
    transform: [{ translateY: below.get() }],
  }));
  return <Animated.View {...view} style={[style, rising]} />;
}
