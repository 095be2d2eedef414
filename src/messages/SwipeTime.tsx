import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Text } from '@/ui/controls';

/** How far the row moves aside for its time. */
const REVEAL = 64;
const FOLLOW = 0.6;

/** Bubbles show no time. Dragged to the left, a row shows its own; let go, it springs back. */
export function SwipeTime({ time, children }: { time: string; children: ReactNode }) {
  const shift = useSharedValue(0);
  const from = useSharedValue(0);
  // Few rows are ever dragged, and the others scroll better without it.
  const [hasTime, setHasTime] = useState(false);
  // Lists and other gestures keep every drag that isn't plainly one to the left.
  const [pan] = useState(() =>
    Gesture.Pan()
      .activeOffsetX(-14)
      .failOffsetX(14)
      .failOffsetY([-12, 12])
      .onBegin((event) => {
        from.set(event.absoluteX);
      })
      .onStart(() => {
        scheduleOnRN(setHasTime, true);
      })
      .onUpdate((event) => {
        const travel = event.absoluteX - from.get();
        shift.set(Math.min(0, Math.max(-REVEAL, travel * FOLLOW)));
      })
      .onFinalize(() => {
        if (shift.get() !== 0) shift.set(withSpring(0, { damping: 18, stiffness: 220 }));
      }),
  );
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: shift.get() }] }));
  return (
    <GestureDetector gesture={pan} touchAction="pan-y">
      <View>
        <Animated.View style={moved}>{children}</Animated.View>
        {hasTime && <Time time={time} shift={shift} />}
      </View>
    </GestureDetector>
  );
}

function Time({ time, shift }: { time: string; shift: SharedValue<number> }) {
  const shown = useAnimatedStyle(() => ({
    opacity: interpolate(shift.get(), [-REVEAL, -24, 0], [1, 0.3, 0], Extrapolation.CLAMP),
    transform: [{ translateX: interpolate(shift.get(), [-REVEAL, 0], [0, 16], Extrapolation.CLAMP) }],
  }));
  return (
    <Animated.View aria-hidden pointerEvents="none" style={[styles.time, shown]}>
      <Text tone="muted" size={12}>
        {time}
      </Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  time: { position: 'absolute', right: 10, top: 0, bottom: 0, justifyContent: 'center' },
});
