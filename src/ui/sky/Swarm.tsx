/*
 * Moves a swarm across the window, driven by a shared clock that the caller runs. Each firefly
 * works out its place, tilt and opacity from that clock alone, without React drawing again, so
 * setting the clock back also sets the swarm back.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { between, useSwings } from '../loop';
import { Firefly } from './Firefly';
import { type SwarmFirefly, TRANSITION } from './skyData';

/** Thirty fireflies cross the window from right to left while the clock runs. */
export function Swarm({ start }: { start: SharedValue<number> }) {
  // They start just past the right edge and end 300 points beyond the left one.
  const travel = useWindowDimensions().width + 300;
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      {TRANSITION.swarm.map((fly) => (
        <SwarmOne key={fly.top} fly={fly} start={start} travel={travel} />
      ))}
    </View>
  );
}

const bob = between({ transform: [{ translateY: -6 }] }, { transform: [{ translateY: 6 }] });

type SwarmOneProps = { fly: SwarmFirefly; start: SharedValue<number>; travel: number };

function SwarmOne({ fly, start, travel }: SwarmOneProps) {
  const { delay, dur, dy, rot } = fly;
  const crossing = useAnimatedStyle(() => {
    // Its own progress, held between 0 and 1: at 1000, with a delay of 400 and a `dur` of 1200, it
    // is 0.5.
    const p = Math.min(1, Math.max(0, (start.get() - delay) / dur));
    // Both halves meet at 0.5, so there is no jump midway.
    const eased = p < 0.5 ? 2 * p * p * (1.1 - 0.2 * p) : 1 - (2 - 2 * p) ** 2 / 2;
    // Fades in over the first 8% and out over the last 14%.
    const opacity = p < 0.08 ? p / 0.08 : p < 0.86 ? 1 : (1 - p) / 0.14;
    return {
      opacity,
      transform: [
        { translateX: -travel * eased },
        { translateY: dy * eased },
        { rotate: `${rot * eased}deg` },
      ],
    };
  });
  // On an inner view, since its transform would otherwise clash with the crossing's.
  const bobbing = useSwings({ keyframes: bob, duration: 420, delay: fly.bobDelay });
  return (
    <Animated.View style={[{ position: 'absolute', left: '100%', top: `${fly.top}%` }, crossing]}>
      <Animated.View style={bobbing}>
        <Firefly facingLeft w={fly.w} flap={fly.flap} />
      </Animated.View>
    </Animated.View>
  );
}
