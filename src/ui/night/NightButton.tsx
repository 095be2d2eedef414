/*
 * Draws a pill-shaped button with an optional icon. Its colours come from a named kind or from a
 * given accent, and its height decides the text size and the corners. While busy, a spinner takes
 * the icon's place and presses are off.
 */
import { ActivityIndicator, Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useShownBusy } from '@/core/patience';
import { Text } from '../controls';
import { Icon, type IconName } from '../Icon';
import { N } from './palette';
import { useStrongEdge } from './useStrongEdge';

/**
 * `ink` colours the text, icon and spinner alike. An undefined `edge` means no border at all.
 */
const KINDS = {
  amber: { fill: N.amber, ink: N.amberInk, edge: undefined },
  green: { fill: N.green, ink: '#fff', edge: undefined },
  danger: { fill: N.red, ink: '#fff', edge: undefined },
  quiet: { fill: N.raised, ink: N.ink, edge: undefined },
  outline: { fill: 'rgba(18,12,10,0.6)', ink: N.ink, edge: N.edge2 },
  amberOutline: { fill: 'transparent', ink: N.amber, edge: N.amber },
  plain: { fill: 'transparent', ink: N.ink, edge: undefined },
};

type Props = {
  label: string;
  onPress?: () => void;
  kind?: keyof typeof KINDS;
  /** A constellation's own colours, in place of a kind. */
  accent?: { color: string; on: string };
  icon?: IconName;
  busy?: boolean;
  disabled?: boolean;
  height?: number;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
};

export function NightButton({
  label,
  onPress,
  kind = 'amber',
  accent,
  icon,
  busy = false,
  disabled = false,
  height = 44,
  style,
  accessibilityLabel = label,
}: Props) {
  // An accent replaces the fill, ink and border only. `kind` still decides on the strong edge and
  // the glow below, so a tall accent button of kind `green` would glow green.
  const own = accent && { fill: accent.color, ink: accent.on, edge: undefined };
  // A kind that isn't in the table, possible only past the type check, gets the plain look instead
  // of failing.
  const { fill, ink, edge } = own ?? KINDS[kind] ?? KINDS.plain;
  const strong = useStrongEdge();
  useShownBusy(busy);
  // Judged by the height asked for: from 50 on, the text is 16 instead of 14.
  const tall = height >= 50;
  // Never below 44, so a height of 36 is drawn at 44 with corners of 22. It is a minimum, and a
  // label that wraps makes the button taller.
  const drawn = Math.max(44, height);
  // Busy blocks presses without dimming, as only `disabled` lowers the opacity to 0.45. That also
  // wins over the pressed look.
  return (
    <Pressable
      needsOffscreenAlphaCompositing={disabled}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      aria-busy={busy}
      disabled={disabled || busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { minHeight: drawn, borderRadius: drawn / 2, backgroundColor: fill },
        edge !== undefined && { borderWidth: 1, borderColor: edge },
        kind === 'outline' && strong,
        tall && kind === 'green' && !disabled && styles.glow,
        { opacity: disabled ? 0.45 : pressed ? 0.85 : 1 },
        style,
      ]}
    >
      {busy ? (
        <ActivityIndicator size="small" color={ink} />
      ) : (
        icon && <Icon name={icon} size={16} color={ink} strokeWidth={2.2} />
      )}
      <Text weight="bold" size={tall ? 16 : 14} style={[styles.label, { color: ink }]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    paddingVertical: 6,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  label: { textAlign: 'center', flexShrink: 1 },
  glow: { boxShadow: '0 0 24px rgba(46,158,91,0.4)' },
});
