import { Platform, type ViewStyle } from 'react-native';
import { type CSSAnimationKeyframes, css, cubicBezier } from 'react-native-reanimated';
import { useReduceMotion } from './motion';

type Keyframes = ReturnType<typeof css.keyframes>;

/**
 * Ways back and forth in one run: at the end of each run a browser stops its drawing to tell React. A phone doesn't, and
 * would only prepare so many as the app starts.
 */
const WAYS = Platform.OS === 'web' ? 40 : 2;

/** Keyframes are made once, beside the component that moves by them. */
export const between = (from: ViewStyle, to: ViewStyle): Keyframes =>
  css.keyframes(
    Object.fromEntries(
      Array.from({ length: WAYS + 1 }, (_, at) => [`${(100 * at) / WAYS}%`, at % 2 ? to : from]),
    ) as CSSAnimationKeyframes,
  );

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
    animationDuration: swings.map((swing) => swing.duration * WAYS),
    animationDelay: swings.map((swing) => swing.delay ?? 0),
    animationIterationCount: 'infinite' as const,
    animationTimingFunction: EASE_IN_OUT,
    animationFillMode: 'backwards' as const,
  };
}
