import type { ViewStyle } from 'react-native';
import { type CSSAnimationKeyframes, css, cubicBezier } from 'react-native-reanimated';
import { useReduceMotion } from './motion';

type Keyframes = ReturnType<typeof css.keyframes>;

/** Keyframes are made once, beside the component that moves by them. */
export const between = (from: ViewStyle, to: ViewStyle): Keyframes =>
  css.keyframes({ from, to } as CSSAnimationKeyframes);

/** Two ease curves, end to end. CSS's own ease-in-out sets off more slowly. A style's type knows only names. */
const EASE_IN_OUT = cubicBezier(0.385, 0.05, 0.615, 0.95) as unknown as 'ease-in-out';

/** One way takes `duration` ms. */
type Swing = { keyframes: Keyframes; duration: number; delay?: number };

/**
 * Swings back and forth for ever, without a line of code running for each frame. Where less motion is wanted,
 * nothing swings, and the view rests as its other styles say.
 */
export function useSwings(...swings: Swing[]) {
  const still = useReduceMotion((s) => s.on);
  if (still) return undefined;
  return {
    animationName: swings.map((swing) => swing.keyframes),
    animationDuration: swings.map((swing) => swing.duration),
    animationDelay: swings.map((swing) => swing.delay ?? 0),
    animationIterationCount: 'infinite' as const,
    animationDirection: 'alternate' as const,
    animationTimingFunction: EASE_IN_OUT,
    animationFillMode: 'backwards' as const,
  };
}
