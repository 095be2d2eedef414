/*
 * Draws the last 40 loudness samples of a recording as a strip of bars. A sample from `onSample`
 * goes into the shared `levels`, where a `Bar` reads the place of its own age, and `shift` moves
 * the whole row, so neither needs React state.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useTheme } from '@/ui/theme';
import { onSample, SAMPLE_MS } from './recorder';

const BARS = Array.from({ length: 40 }, (_, back) => back);
const HEIGHT = 26;
const LEAST = 3;
const WIDTH = 3;
const PITCH = 5;

/** How loud it was, newest on the right. The bars flow to the left without a drawing by React. */
export function LevelBars() {
  /** Newest first. */
  const levels = useSharedValue([0]);
  const shift = useSharedValue(0);
  useEffect(
    () =>
      onSample((level) => {
        levels.set([level, ...levels.get()].slice(0, BARS.length));
        // The new level has moved the older ones a bar to the left. Starting 5 to the right hides
        // that jump, with the newest bar still clipped, and the slide to 0 lasts as long as a
        // sample, so the flow doesn't halt.
        shift.set(PITCH);
        shift.set(withTiming(0, { duration: SAMPLE_MS, easing: Easing.linear }));
      }),
    [levels, shift],
  );
  const flow = useAnimatedStyle(() => ({ transform: [{ translateX: shift.get() }] }));
  return (
    <View aria-hidden style={styles.window}>
      <Animated.View style={[styles.bars, flow]}>
        {BARS.map((back) => (
          <Bar key={back} back={back} levels={levels} />
        ))}
      </Animated.View>
    </View>
  );
}

function Bar({ back, levels }: { back: number; levels: SharedValue<number[]> }) {
  const { c } = useTheme();
  const height = useAnimatedStyle(() => {
    // No level yet at this age: the bar stays unseen. Silence still shows, 3 of 26 high; a level
    // of 0.5 gives 13.
    const level = levels.get()[back];
    return {
      opacity: level === undefined ? 0 : 1,
      transform: [{ scaleY: Math.max(LEAST / HEIGHT, level ?? 0) }],
    };
  });
  return <Animated.View style={[styles.bar, { backgroundColor: c.accent }, height]} />;
}

const styles = StyleSheet.create({
  window: { flex: 1, minWidth: 0, height: HEIGHT, overflow: 'hidden', marginRight: 8 },
  bars: {
    position: 'absolute',
    right: 0,
    flexDirection: 'row-reverse',
    gap: PITCH - WIDTH,
  },
  bar: { width: WIDTH, height: HEIGHT, borderRadius: WIDTH / 2 },
});
