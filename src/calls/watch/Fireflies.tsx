/*
 * Draws each reaction in the watch store's `flying` list as a pill that rises over the video and
 * fades. A pill runs one shared value from 0 to 1, and its height, scale and opacity all derive
 * from it. Nothing here takes a reaction off the list: a pill that has flown is transparent for as
 * long as it stays there.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  interpolate,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { Text } from '@/ui/controls';
import { useReduceMotion } from '@/ui/motion';
import { Firefly } from './Firefly';
import { type FlyingReaction, useWatchStore } from './useWatchStore';

const FLIGHT_MS = 3100;

/**
 * A reaction's `x` is a share of `width`: at 0.5 in a width of 400, the pill's left edge is at
 * 160.
 */
type Props = { width: number; height: number; nameOf: (id: string) => string };

/** The reactions that rise over the video. */
export function Fireflies({ width, height, nameOf }: Props) {
  const flying = useWatchStore((s) => s.flying);
  return (
    <View aria-hidden pointerEvents="none" style={styles.sky}>
      {flying.map((reaction) => (
        <FlyingFirefly
          key={reaction.id}
          {...reaction}
          left={reaction.x * width - 40}
          height={height}
          name={nameOf(reaction.userId)}
        />
      ))}
    </View>
  );
}

type FlyingProps = Pick<FlyingReaction, 'reaction'> & { left: number; height: number; name: string };

/** Flies without a render for its frames. Where less motion is wanted, it stays in place and fades. */
function FlyingFirefly({ reaction, left, height, name }: FlyingProps) {
  const still = useReduceMotion((s) => s.on);
  const time = useSharedValue(0);
  useEffect(() => {
    // `Never` keeps this clock running where the system asks for less motion. Otherwise the value
    // would jump to 1, where the opacity is 0, and the pill wouldn't be seen.
    const steady = { duration: FLIGHT_MS, easing: Easing.linear, reduceMotion: ReduceMotion.Never };
    time.set(withTiming(1, steady));
  }, [time]);
  const flight = useAnimatedStyle(() => {
    const t = time.get();
    // Fades in over the first tenth, 310 ms, stays opaque until three quarters and fades out over
    // the rest.
    const opacity = interpolate(t, [0, 0.1, 0.75, 1], [0, 1, 1, 0]);
    if (still) return { opacity };
    // Quick at first and slow at the end: halfway through it is 0.75, so at a height of 400 the
    // pill has risen 180 of its 240 points.
    const gone = 1 - (1 - t) * (1 - t);
    return {
      opacity,
      transform: [
        { translateY: -0.6 * height * gone },
        { scale: interpolate(t, [0, 0.12, 1], [0.6, 1, 0.85]) },
      ],
    };
  });
  return (
    <Animated.View style={[styles.pill, { left, top: 0.72 * height }, flight]}>
      <Firefly reaction={reaction} size={20} />
      <Text size={12} weight="bold" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  sky: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  pill: {
    position: 'absolute',
    maxWidth: 130,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: 16,
    paddingVertical: 4,
    paddingLeft: 4,
    paddingRight: 10,
    backgroundColor: 'rgba(18,12,10,0.6)',
  },
  name: { flexShrink: 1, color: '#FFFFFF' },
});
