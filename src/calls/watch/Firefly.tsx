/*
 * Draws a reaction as a glowing disc with a glyph, and gives the button that opens the choice of
 * reactions and the row that sends one. A press in the row goes to the watch store and then calls
 * `onDone`. Whether the row is open is the state of whoever renders it.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { WatchReaction } from '@/core/records';
import Svg, { Path } from '@/platform/svg';
import { WATCH_REACTIONS } from '@/rules';
import { useBack } from '@/ui/useBack';
import { reactWatch } from './watchStore';

/**
 * Taken from the record, so that `GLYPHS` must have a path for each reaction: a new one doesn't
 * compile until it's drawn.
 */
type Reaction = WatchReaction['reaction'];

const INK = '#C2330B';

/** On a square of 24. */
const GLYPHS: Record<Reaction, string> = {
  heart: 'M12 21C5 15.6 2.5 12 2.5 8.4A5 5 0 0 1 12 6.2 5 5 0 0 1 21.5 8.4C21.5 12 19 15.6 12 21Z',
  laugh:
    'M3.5 12.5h17A8.5 8.5 0 0 1 3.5 12.5ZM3.4 8.6 6.7 5.2 10 8.6 8.7 9.8 6.7 7.7 4.7 9.8ZM14 8.6 17.3 5.2 20.6 8.6 19.3 9.8 17.3 7.7 15.3 9.8Z',
  wow: 'M7 4.5a2.2 2.8 0 1 0 .01 0ZM17 4.5a2.2 2.8 0 1 0 .01 0ZM12 12.5a4.2 4.8 0 1 0 .01 0Z',
  fire: 'M12.6 1.8c.6 4-4.8 6.1-6.4 10.2C4.3 17 7.6 22.2 12.2 22.2c4.7 0 7.8-3.7 7.1-8.4-.4-2.700-1.900-4.300-3-6.600-.5 1.600-1 2.500-2 3.300.3-3.300-.2-6.400-1.700-8.700Z',
};

/**
 * The glyph takes 55 percent of the disc, which is 17.6 points at a size of 32.
 */
type Props = { reaction: Reaction; size?: number };

/** A reaction as a small light. */
export const Firefly = ({ reaction, size = 22 }: Props) => (
  <View style={[styles.light, { width: size, height: size, borderRadius: size / 2 }]}>
    <Svg aria-hidden width={size * 0.55} height={size * 0.55} viewBox="0 0 24 24">
      <Path d={GLYPHS[reaction]} fill={INK} />
    </Svg>
  </View>
);

type ButtonProps = { label: string; expanded?: boolean; onPress: () => void };

/**
 * The heart stands for the choice as a whole, whichever reaction is then sent. The box of 44
 * leaves 6 points around the disc of 32, which gives a finger more room.
 */
export const FireflyButton = ({ label, expanded = false, onPress }: ButtonProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    aria-expanded={expanded}
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && styles.pressed]}
  >
    <Firefly reaction="heart" size={32} />
  </Pressable>
);

/** One of them goes out to everybody. The way back closes them, and not the call's screen. */
export function ReactionButtons({ onDone }: { onDone: () => void }) {
  // Takes effect by being rendered, so the row must be mounted only while it's open.
  useBack(onDone);
  return (
    <View style={styles.row}>
      {WATCH_REACTIONS.map((reaction) => (
        <Pressable
          key={reaction}
          accessibilityRole="button"
          accessibilityLabel={`Send a firefly: ${reaction}`}
          onPress={() => {
            reactWatch(reaction);
            // Callers hide the row here, so a second firefly needs it opened again.
            onDone();
          }}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <Firefly reaction={reaction} size={32} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  light: {
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFD98A',
    boxShadow: '0 0 10px 2px rgba(255,165,74,0.6)',
  },
  row: { flexDirection: 'row', gap: 4 },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7, transform: [{ scale: 0.9 }] },
});
