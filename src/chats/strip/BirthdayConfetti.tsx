/*
 * Shows falling pieces and a birthday banner for a few seconds, once for a user and day while the
 * app runs and nobody signs out. BirthdayConfetti decides at its first render whether to show
 * them, notes the day in a set shared by all instances and ends the party with a timer. Party
 * starts a single linear clock, from which the banner and the pieces each work out their own look.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { firstName } from '@/core/format';
import { onSignOut } from '@/core/session';
import { dayIn } from '@/rules';
import { Text } from '@/ui/controls';
import { useReduceMotion } from '@/ui/motion';

const COLORS = ['#F47A1F', '#FFD27A', '#E0353F', '#4FB3BF', '#9B5DE5', '#2E9E5B'];
const PIECES = 36;
const FALL_MS = 3000;
/**
 * The last piece can land at 500 + 3000 = 3500 ms. That sum has to stay below PARTY_MS, or pieces
 * vanish in mid-fall.
 */
const LATEST_MS = 500;
const PARTY_MS = 3800;

/** Whose birthday was celebrated, and on which day. */
const celebrated = new Set<string>();

// The set outlives the components, so without this the next account to sign in could miss a party
// that the previous one saw.
onSignOut(() => celebrated.clear());

type Props = { userId: string; name: string };

/** Falls over the chat with somebody who has their birthday, once a day. */
export function BirthdayConfetti({ userId, name }: Props) {
  // Fixed at the first render, so midnight starts no second party. A new `userId` isn't noticed
  // either, which is why Birthday passes a `key`.
  const [day] = useState(() => `${userId}:${dayIn(Date.now())}`);
  const [isOn, setIsOn] = useState(() => !celebrated.has(day));
  useEffect(() => {
    // Noted at the start, not at the end: whoever leaves the chat halfway doesn't get it again on
    // return.
    celebrated.add(day);
    const timer = setTimeout(() => setIsOn(false), PARTY_MS);
    return () => clearTimeout(timer);
  }, [day]);
  return isOn && <Party name={name} />;
}

type Piece = { color: string; x: number; delay: number; drift: number; spin: number };

const newPiece = (_: unknown, index: number): Piece => ({
  color: COLORS[index % COLORS.length] ?? '',
  x: Math.random() * 100,
  delay: Math.random() * LATEST_MS,
  drift: (Math.random() - 0.5) * 140,
  spin: (Math.random() - 0.5) * 3,
});

/** One clock moves it all. Where less motion is wanted, only the words are there for a while. */
function Party({ name }: { name: string }) {
  const still = useReduceMotion((s) => s.on);
  const [pieces] = useState(() => Array.from({ length: PIECES }, newPiece));
  const clock = useSharedValue(0);
  useEffect(() => {
    // The clock has to run even where less motion is wanted. If it jumped to its end, the banner
    // would be at opacity 0 at once and nobody could read it.
    const steadily = { duration: PARTY_MS, easing: Easing.linear, reduceMotion: ReduceMotion.Never };
    clock.set(withTiming(PARTY_MS, steadily));
  }, [clock]);
  // Fades in over 300 ms, is full until 2900 and gone at 3300: at 3100 it is (3300 - 3100) / 400 =
  // 0.5.
  const fade = useAnimatedStyle(() => ({
    opacity: Math.max(0, Math.min(clock.get() / 300, 1, (3300 - clock.get()) / 400)),
  }));
  return (
    <View pointerEvents="none" style={styles.sky}>
      {!still && pieces.map((piece) => <Falling key={piece.x} piece={piece} clock={clock} />)}
      <Animated.View accessibilityLiveRegion="polite" style={[styles.banner, fade]}>
        <Text size={15} weight="bold" style={styles.words}>
          🎂 It's {firstName(name)}'s birthday today!
        </Text>
      </Animated.View>
    </View>
  );
}

function Falling({ piece, clock }: { piece: Piece; clock: SharedValue<number> }) {
  const { color, x, delay, drift, spin } = piece;
  const depth = useWindowDimensions().height * 0.9;
  const falling = useAnimatedStyle(() => {
    const time = Math.min(1, Math.max(0, (clock.get() - delay) / FALL_MS));
    // Fast at first, then slower: after half the time, 0.5 * 1.5 = 0.75 of the way is done. Pieces
    // fade over the last 0.15 of the way.
    const way = time * (2 - time);
    return {
      opacity: Math.min(1, (1 - way) / 0.15),
      transform: [
        { translateX: way * drift },
        { translateY: way * depth },
        { rotate: `${way * spin * 6}rad` },
      ],
    };
  });
  return <Animated.View style={[styles.piece, { left: `${x}%`, backgroundColor: color }, falling]} />;
}

const styles = StyleSheet.create({
  sky: { position: 'absolute', inset: 0, overflow: 'hidden' },
  piece: { position: 'absolute', top: -12, width: 9, height: 5, borderRadius: 2 },
  banner: {
    position: 'absolute',
    top: 90,
    maxWidth: '90%',
    alignSelf: 'center',
    paddingHorizontal: 16,
    paddingVertical: 9,
    borderRadius: 999,
    backgroundColor: 'rgba(28,18,16,0.82)',
  },
  words: { color: '#FFFFFF' },
});
