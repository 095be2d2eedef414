/*
 * Lets a few fireflies roam, each round a fixed spot of the field. A path is computed once, turned
 * into keyframes and kept for later use, so a firefly that is drawn again costs no new path. When
 * motion is reduced, the fireflies stay at their spots.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { useReduceMotion } from '../motion';
import { Firefly, fireflyHeight } from './Firefly';
import { skyAge } from './skyAge';
import { ROUND, type WanderPath, type WanderPlace, wanderPaths, wanderRound } from './wander';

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
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      {SPOTS.slice(0, count).map((spot, at) => (
        <Wanderer key={spot.x} spot={spot} at={at} seed={seed} />
      ))}
    </View>
  );
}

/**
 * A tenth of a point or degree is fine enough, and keeps the keyframes short.
 */
const tenth = (value: number) => Math.round(value * 10) / 10;

/**
 * Shared by all fields and not emptied; it grows by one entry for each pair of seed and place in
 * the list.
 */
const kept = new Map<string, ReturnType<typeof css.keyframes>>();

/** The way of one firefly as keyframes, so that nothing runs for each frame. They are made once. */
function keyframesOf(at: number, seed: number) {
  const key = `${seed} ${at}`;
  const known = kept.get(key);
  if (known) return known;
  // Asks for just enough paths to include this one, and takes the last.
  const made = css.keyframes(framesOf(wanderRound(wanderPaths(at + 1, seed)[at] as WanderPath)));
  kept.set(key, made);
  return made;
}

/**
 * Spreads the places evenly from 0% to 100%: five stand at 0, 25, 50, 75 and 100. It needs at
 * least two, and the loop closes smoothly only if the last matches the first.
 */
const framesOf = (places: WanderPlace[]) =>
  Object.fromEntries(
    places.map(({ x, y, turn }, at) => [
      `${(100 * at) / (places.length - 1)}%`,
      { transform: [{ translateX: tenth(x) }, { translateY: tenth(y) }, { rotate: `${tenth(turn)}deg` }] },
    ]),
  );

function Wanderer({ spot: { x, y, w }, at, seed }: { spot: Spot; at: number; seed: number }) {
  const still = useReduceMotion((s) => s.on);
  // Kept from the first drawing, so that drawing again doesn't shift the firefly along its path.
  const [age] = useState(skyAge);
  const moved = !still && {
    animationName: keyframesOf(at, seed),
    animationDuration: ROUND * 1000,
    animationDelay: -age,
    animationIterationCount: 'infinite' as const,
    animationTimingFunction: 'linear' as const,
  };
  // Half of each size is taken off by the margins, so the spot is the firefly's middle: 8 and 6
  // for a width of 16.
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
