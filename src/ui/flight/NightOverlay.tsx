import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useWindowSize } from '@/platform/windowSize';
import { StarField } from '../sky/StarField';
import { Swarm } from '../sky/Swarm';
import { type NightState, nightMounted, useNight } from './flight';
import { circle, nightReady, swarmClock, windowWidth } from './values';

/** Draws the flight itself, above the screens. */
export function NightOverlay() {
  const { width } = useWindowSize();
  const phase = useNight((s) => s.phase);
  const quick = useNight((s) => s.quick);
  useEffect(() => windowWidth.set(width), [width]);
  if (phase === 'in' || phase === 'night') return <Nightfall phase={phase} />;
  if (phase === 'home' || quick) return null;
  return (
    <View pointerEvents="none" style={styles.overlay}>
      <Swarm start={swarmClock} />
    </View>
  );
}

/** The disc leaves when the night screens are there, at the latest after a moment. Whoever didn't fly here sees none. */
function Nightfall({ phase }: Pick<NightState, 'phase'>) {
  const [fallen, setFallen] = useState(phase === 'night');
  useEffect(() => {
    if (phase !== 'night') return;
    const timer = setTimeout(() => {
      nightMounted();
      setFallen(true);
    }, 900);
    return () => clearTimeout(timer);
  }, [phase]);
  if (fallen) return null;
  return (
    <View pointerEvents="none" style={styles.overlay}>
      <Disc />
    </View>
  );
}

/**
 * A disc full of stars that grows, while the stars keep their places in the window. It has its full size from the
 * beginning and is scaled, its content the other way round, so that nothing is laid out anew in a frame.
 */
function Disc() {
  const { width, height } = useWindowSize();
  const origin = useNight((s) => s.origin);
  const x = origin.x || 0.72 * width;
  const y = origin.y || height - 50;
  const radius = Math.hypot(Math.max(x, width - x), Math.max(y, height - y)) + 20;
  const growing = useAnimatedStyle(() => ({
    opacity: nightReady.get() >= 1 ? 0 : 1,
    transform: [{ scale: Math.max(0.5 / radius, circle.get()) }],
  }));
  const staying = useAnimatedStyle(() => ({
    transform: [{ scale: 1 / Math.max(0.5 / radius, circle.get()) }],
  }));
  return (
    <Animated.View
      style={[
        styles.disc,
        { left: x - radius, top: y - radius, width: 2 * radius, height: 2 * radius, borderRadius: radius },
        growing,
      ]}
    >
      <Animated.View
        style={[
          {
            position: 'absolute',
            left: radius - x,
            top: radius - y,
            width,
            height,
            transformOrigin: [x, y, 0],
          },
          staying,
        ]}
      >
        <StarField />
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, zIndex: 40, overflow: 'hidden' },
  disc: { position: 'absolute', backgroundColor: '#120c0a', overflow: 'hidden' },
});
