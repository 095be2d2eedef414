import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useFrameCallback, useSharedValue } from 'react-native-reanimated';
import { useReduceMotion } from '../motion';
import { Firefly, fireflyHeight } from './Firefly';
import { type WanderPath, wanderAt, wanderPaths } from './wander';

/** Percent of the field, and how wide the firefly is. */
const SPOTS = [
  { x: 74, y: 20, w: 16 },
  { x: 18, y: 64, w: 13 },
  { x: 82, y: 78, w: 15 },
  { x: 42, y: 14, w: 12 },
  { x: 58, y: 52, w: 18 },
];

type Spot = (typeof SPOTS)[number];

/** Up to five, each looping round its own spot. */
export function WanderingFireflies({ count = 3, seed = 5 }: { count?: number; seed?: number }) {
  const paths = wanderPaths(Math.min(count, SPOTS.length), seed);
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      {SPOTS.map((spot, at) => paths[at] && <Wanderer key={spot.x} spot={spot} path={paths[at]} />)}
    </View>
  );
}

function Wanderer({ spot: { x, y, w }, path }: { spot: Spot; path: WanderPath }) {
  const still = useReduceMotion((s) => s.on);
  const place = useSharedValue({ x: 0, y: 0, turn: 0 });
  const frames = useFrameCallback((frame) => {
    const { heading, ...at } = wanderAt(path, frame.timeSinceFirstFrame / 1000);
    const { turn } = place.get();
    if (frame.timeSincePreviousFrame === null) {
      place.set({ ...at, turn: heading });
      return;
    }
    const seconds = Math.min(0.05, frame.timeSincePreviousFrame / 1000);
    const apart = ((((heading - turn + 180) % 360) + 360) % 360) - 180;
    place.set({ ...at, turn: turn + apart * Math.min(1, 2.5 * seconds) });
  }, false);
  useEffect(() => {
    frames.setActive(!still);
    return () => frames.setActive(false);
  }, [frames, still]);
  const moved = useAnimatedStyle(() => {
    const at = place.get();
    return { transform: [{ translateX: at.x }, { translateY: at.y }, { rotate: `${at.turn}deg` }] };
  });
  const h = fireflyHeight(w);
  return (
    <Animated.View
      style={[
        { position: 'absolute', left: `${x}%`, top: `${y}%`, marginLeft: -w / 2, marginTop: -h / 2 },
        moved,
      ]}
    >
      <Firefly w={w} />
    </Animated.View>
  );
}
