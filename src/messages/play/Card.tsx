/*
 * Frames the polls and games that are played inside a message. A header carries a pill with icon
 * and label and, if given, a short text at the right; the children follow below it. They are
 * wrapped in OnSheet, as the card itself is painted in the theme's sheet colour.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Settled } from '@/ui/Settled';
import { OnSheet, useTheme } from '@/ui/theme';
import { useShifts } from '../shifts';

type Props = {
  label: string;
  /**
   * 'gamepad' is taken from the icon set, while 'poll' is drawn here by PollGlyph.
   */
  icon: 'gamepad' | 'poll';
  /** At the right of the header. */
  right?: string;
  children: ReactNode;
};

/** The frame of a poll or a game, in place of a bubble. */
export function Card({ label, icon, right, children }: Props) {
  const { c } = useTheme();
  return (
    <Settled at={useShifts()} style={[styles.card, { backgroundColor: c.sheet, borderColor: c.line }]}>
      <View style={styles.header}>
        <View style={[styles.pill, { backgroundColor: c.accentSoft }]}>
          {icon === 'gamepad' ? <Icon name="gamepad" size={14} color={c.accentText} /> : <PollGlyph />}
          <Text size={11} weight="bold" tone="accent" style={styles.label}>
            {label}
          </Text>
        </View>
        {right !== undefined && (
          <Text size={12} tone="faint">
            {right}
          </Text>
        )}
      </View>
      <OnSheet>{children}</OnSheet>
    </Settled>
  );
}

/**
 * Three bars on a common ground line. Each height is also the React key, so no two may be equal,
 * and the tallest fills the glyph's 12 points.
 */
function PollGlyph() {
  const { c } = useTheme();
  return (
    <View style={styles.glyph}>
      {[6, 12, 8].map((height) => (
        <View key={height} style={[styles.bar, { height, backgroundColor: c.accentText }]} />
      ))}
    </View>
  );
}

/**
 * The card is 280 wide, but gives way in a narrower column. The glyph's 14 points hold three bars
 * of 3 and two gaps of 2.
 */
const styles = StyleSheet.create({
  card: { width: 280, maxWidth: '100%', borderRadius: 20, borderWidth: 1, padding: 14, gap: 10 },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 12,
  },
  label: { textTransform: 'uppercase', letterSpacing: 0.6 },
  glyph: {
    width: 14,
    height: 12,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'center',
    gap: 2,
  },
  bar: { width: 3, borderRadius: 1 },
});
