/*
 * Draws small pieces shared by night layouts, in the fixed colours of `N` and not those of the
 * theme. None of them keeps state: the props decide the whole look, and a press only reports the
 * wanted value to the caller. The sizes in the style sheet at the end depend on one another and on
 * numbers written in the components.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { plural } from '@/rules';
import { Text } from '../controls';
import { N } from './palette';

/** The mark in a row that can be chosen; the row itself is what's pressed. */
export function Radio({ on }: { on: boolean }) {
  // The chosen mark is all border: 6 on either side of 20 leaves a hole of 8 in the middle.
  return <View style={[styles.radio, on ? { borderWidth: 6, borderColor: N.amber } : styles.radioOff]} />;
}

type ToggleProps = {
  value: boolean;
  onChange: (value: boolean) => void;
  label: string;
  disabled?: boolean;
  /** On is amber rather than green. */
  amber?: boolean;
};

/**
 * The knob moves only once the caller passes the new `value` back; a caller that ignores
 * `onChange` leaves the switch as it was.
 */
export function Toggle({ value, onChange, label, disabled = false, amber }: ToggleProps) {
  const track = value ? (amber ? N.amber : N.green) : N.edge;
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={value}
      disabled={disabled}
      hitSlop={10}
      onPress={() => onChange(!value)}
      style={[styles.track, { backgroundColor: track, opacity: disabled ? 0.45 : 1 }]}
    >
      <View style={[styles.knob, { left: value ? 21 : 3, backgroundColor: value ? '#fff' : N.ink2 }]} />
    </Pressable>
  );
}

type CountBadgeProps = {
  count: number;
  mention?: boolean;
  /** The colour of what lies beneath. */
  ring?: string;
  style?: StyleProp<ViewStyle>;
};

/**
 * Nothing is drawn for zero or less, even with `mention`. `style` comes last, so a caller can
 * override the ring and the fill as well as the position.
 */
export function CountBadge({ count, mention, ring = N.bg, style }: CountBadgeProps) {
  if (count <= 0) return null;
  const text = mention ? `@${count > 1 ? count : ''}` : count > 99 ? '99+' : String(count);
  return (
    <View
      style={[styles.badge, { borderColor: ring, backgroundColor: mention ? N.violet : N.orange }, style]}
    >
      <Text
        size={10}
        weight="bold"
        allowFontScaling={false}
        style={[styles.count, { color: mention ? N.violetInk : N.orangeInk }]}
      >
        {text}
      </Text>
    </View>
  );
}

type CapsProps = { children: ReactNode; color?: string; style?: StyleProp<ViewStyle> };

/**
 * Capitals come from the style, so callers pass text in its usual case. `style` goes to the box
 * around the text, `color` to the text itself.
 */
export function Caps({ children, color = N.muted, style }: CapsProps) {
  return (
    <View style={style}>
      <Text size={12} weight="bold" style={[styles.caps, { color }]}>
        {children}
      </Text>
    </View>
  );
}

/** Empty, loading and failed states. */
export const NightCenter = ({ children }: { children: ReactNode }) => (
  <View style={styles.center}>{children}</View>
);

type MemberLineProps = { members: number; online: number; extra?: string; size?: number };

/**
 * An `extra` that is missing or empty adds no dot either, so the line never ends in a loose
 * separator.
 */
export function MemberLine({ members, online, extra, size = 13 }: MemberLineProps) {
  return (
    <Text size={size} numberOfLines={1} style={{ color: N.ink2 }}>
      {plural(members, 'member')} ·{' '}
      <Text size={size} style={{ color: N.greenText }}>{`${online} online`}</Text>
      {extra ? ` · ${extra}` : ''}
    </Text>
  );
}

/**
 * The knob keeps 3 from each edge: 46 - 22 - 3 = 21 is its `left` when on, and 28 - 22 - 3 = 3
 * holds below it. The badge's 18 less two borders of 2 leaves exactly the count's line height of
 * 14, which is why that text doesn't scale.
 */
const styles = StyleSheet.create({
  radio: { width: 20, height: 20, borderRadius: 10 },
  radioOff: { borderWidth: 2, borderColor: N.edge2 },
  track: { width: 46, height: 28, borderRadius: 14 },
  knob: { position: 'absolute', top: 3, width: 22, height: 22, borderRadius: 11 },
  badge: {
    minWidth: 18,
    height: 18,
    paddingHorizontal: 5,
    borderRadius: 9,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { lineHeight: 14 },
  caps: { textTransform: 'uppercase', letterSpacing: 0.96 },
  center: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 32 },
});
