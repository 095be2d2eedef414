/*
 * Draws my constellations as a row of icons that scrolls sideways, with the open one a little
 * larger. Whenever the place of the open one, the window's width or the motion setting changes,
 * the effect scrolls that icon towards the middle.
 */
import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import { useCx } from '@/core/stores/constellations';
import { useReduceMotion } from '@/ui/motion';
import { N } from '@/ui/night/palette';
import { AddButton, StripIcon } from './StripIcon';
import { newsOf, useStripList } from './strip';

type Props = { current: string; onPick: (cid: string) => void; onAdd?: () => void };

/**
 * The width counted for one icon when working out how far to scroll.
 */
const STEP = 56;

/** My constellations side by side, above the one that is open. */
export function IconStrip({ current, onPick, onAdd }: Props) {
  const entries = useStripList(useCx((s) => s.details[current]));
  const { width } = useWindowDimensions();
  const strip = useRef<ScrollView>(null);
  const at = entries.findIndex(({ id }) => id === current);
  const still = useReduceMotion((s) => s.on);
  // A swipe leads to one that the strip may not show.
  useEffect(() => {
    // In a window 390 wide, the icon at index 5 gives 5.5 * 56 - 195 = 113. The first icon, or a
    // findIndex of -1, gives less than zero, which is held at 0.
    strip.current?.scrollTo({ x: Math.max(0, (at + 0.5) * STEP - width / 2), animated: !still });
  }, [at, width, still]);

  return (
    <ScrollView
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.icons}
    >
      {entries.map((entry) => (
        <StripIcon
          key={entry.id}
          entry={entry}
          current={entry.id === current}
          size={entry.id === current ? 46 : 42}
          news={newsOf(entry)}
          ground={N.bg}
          onPick={onPick}
        />
      ))}
      {onAdd && <AddButton size={42} onPress={onAdd} />}
    </ScrollView>
  );
}

/**
 * A ScrollView grows by default; flexGrow 0 keeps the strip as high as its icons.
 */
const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  icons: { paddingHorizontal: 10, paddingVertical: 6, gap: 4, alignItems: 'center' },
});
