/*
 * Draws a note's loudness as a fixed number of bars and turns taps and slider keys into a new
 * position. It keeps no position itself: it reports a fraction from 0 to 1 and waits for progress
 * to come back changed.
 */
import { useRef } from 'react';
import { Pressable, type PressableProps, StyleSheet, View } from 'react-native';
import { sliderKeys } from '@/platform/buttons';

type Props = {
  /** Loudness from 0 to 100. */
  peaks: readonly number[];
  color: string;
  /** From 0 to 1. */
  progress: number;
  /** The same for a screen reader. */
  told: string;
  onSeek: (fraction: number) => void;
  /** What happens when it is held. */
  held: Pick<PressableProps, 'delayLongPress' | 'onLongPress'>;
};

/**
 * The same for every note, however many peaks it has.
 */
const BARS = 32;
/**
 * A peak of 50 is 14 high; very quiet ones still get 3, so that no bar vanishes.
 */
const FULL = 28;
const STEP = 0.1;
/**
 * Stands in for missing peaks: a flat row of low bars.
 */
const SILENT = [20];

/** Where a note is loud, and how far it has played. A tap goes there. */
export function Waveform({ peaks, color, progress, told, onSeek, held }: Props) {
  const strip = useRef<View>(null);
  const heights = peaks.length > 0 ? peaks : SILENT;
  // The strip is measured at each tap, since it may have scrolled. Its left edge and pageX both
  // count from the page.
  const seek = (pageX: number) =>
    strip.current?.measure((_x, _y, width, _height, left) => {
      // On a strip 200 wide that starts at 100, a tap at 150 gives 0.25. A width of 0 would divide
      // by zero.
      if (width > 0) onSeek(Math.min(1, Math.max(0, (pageX - left) / width)));
    });
  return (
    <Pressable
      ref={strip}
      accessibilityRole="adjustable"
      accessibilityLabel="Voice message position"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(progress * 100)}
      aria-valuetext={told}
      {...sliderKeys((by) => onSeek(Math.min(1, Math.max(0, progress + by * STEP))))}
      onPress={({ nativeEvent }) => seek(nativeEvent.pageX)}
      {...held}
      style={styles.strip}
    >
      {Array.from({ length: BARS }, (_, bar) => {
        // Picks peaks evenly: of 64, bar 1 takes number 2 and every other one is skipped; of 16,
        // each serves two bars.
        const peak = heights[Math.floor((bar / BARS) * heights.length)] ?? 0;
        return (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
            key={bar}
            style={[
              styles.bar,
              {
                height: Math.max(3, (peak / 100) * FULL),
                backgroundColor: color,
                opacity: bar / BARS < progress ? 1 : 0.35,
              },
            ]}
          />
        );
      })}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  strip: { height: 32, flexDirection: 'row', alignItems: 'center', gap: 2 },
  bar: { flex: 1, borderRadius: 2, pointerEvents: 'none' },
});
