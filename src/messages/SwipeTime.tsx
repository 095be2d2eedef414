import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { Text } from '@/ui/controls';
import { SwipeArea, SwipeRow } from '@/ui/SwipeRow';

/** How far the row moves aside for its time. */
const REVEAL = 64;

/** Around messages whose times can be uncovered. */
export const SwipeTimes = ({ children }: { children: ReactNode }) => (
  <SwipeArea reveal={REVEAL} follow={0.6}>
    {children}
  </SwipeArea>
);

type Props = Omit<ComponentProps<typeof SwipeRow>, 'uncovered'> & { time: string };

/** A message's row. Bubbles show no time: dragged to the left, a row shows its own; let go, it springs back. */
export const SwipeTime = ({ time, ...row }: Props) => (
  <SwipeRow {...row} uncovered={(shift) => <Time time={time} shift={shift} />} />
);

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
