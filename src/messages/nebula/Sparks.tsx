/*
 * Plays a single burst of sparks over its parent, without catching touches. The flights are worked
 * out once when the module loads, so each burst looks the same. Sparks runs one linear clock, from
 * which each Flying derives its own delay, place and opacity.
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

const COUNT = 14;
const FLY_MS = 1400;
/**
 * The longest possible delay: a remainder of 25 is at most 24, times 10. The clock runs for 1400 +
 * 240 = 1640 ms, long enough for a spark with that delay to finish.
 */
const LATEST_MS = 240;

type Spark = { x: number; y: number; delay: number };

/** Where each spark flies, from the middle. */
const SPARKS = Array.from({ length: COUNT }, (_, i): Spark => {
  // Spreads the sparks evenly around a circle, while the remainders make distance (50 to 119) and
  // delay look irregular. Spark 1 has a distance of 103 and a delay of 130, and ends at x 130, y
  // 31. The x also serves as React key, so new numbers must keep the x values distinct.
  const angle = (i / COUNT) * 2 * Math.PI;
  const far = 50 + ((i * 53) % 70);
  return {
    x: Math.round(Math.cos(angle) * far * 1.4),
    y: Math.round(Math.sin(angle) * far * 0.7),
    delay: ((i * 13) % 25) * 10,
  };
});

/** A burst of them, once. One clock moves them all. */
export function Sparks() {
  const clock = useSharedValue(0);
  useEffect(() => {
    const end = FLY_MS + LATEST_MS;
    clock.set(withTiming(end, { duration: end, easing: Easing.linear }));
  }, [clock]);
  return (
    <View aria-hidden pointerEvents="none" style={styles.sky}>
      {SPARKS.map((spark) => (
        <Flying key={spark.x} spark={spark} clock={clock} />
      ))}
    </View>
  );
}

function Flying({ spark: { x, y, delay }, clock }: { spark: Spark; clock: SharedValue<number> }) {
  const flying = useAnimatedStyle(() => {
    // Held between 0 and 1, so a spark waits unseen in the middle until its delay is over. With a
    // delay of 130, the clock at 830 gives 0.5.
    const time = Math.min(1, Math.max(0, (clock.get() - delay) / FLY_MS));
    // Fast at first, then slowing: 0.5 becomes 0.875. The opacity climbs to 1 at 0.15 of the way
    // and falls to 0 at the end, so both halves meet at 1.
    const way = 1 - (1 - time) ** 3;
    return {
      opacity: way < 0.15 ? way / 0.15 : (1 - way) / 0.85,
      transform: [{ translateX: x * way }, { translateY: y * way }],
    };
  });
  return <Animated.View style={[styles.spark, flying]} />;
}

const styles = StyleSheet.create({
  sky: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  spark: {
    position: 'absolute',
    width: 6,
    height: 6,
    borderRadius: 3,
    backgroundColor: '#ffd27a',
    boxShadow: '0 0 8px 2px rgba(255,165,74,0.6)',
  },
});
