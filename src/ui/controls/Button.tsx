/*
 * Draws the pill-shaped button with its label and an optional icon. Its kind picks a pair of fill
 * and ink, which being disabled then overrides, while being busy keeps the colours and puts a
 * spinner where the icon was. It takes presses just while it is neither busy nor disabled.
 */
import { ActivityIndicator, Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useShownBusy } from '@/core/patience';
import { Icon, type IconName } from '../Icon';
import { dangerInk, useTheme } from '../theme';
import { Text } from './Text';

type Props = {
  label: string;
  /** What it's for, where only a look around would tell: read out after the label. */
  about?: string;
  onPress?: () => void;
  kind?: 'primary' | 'danger' | 'secondary' | 'ghost';
  /** Works on it: shows a spinner and takes no press. */
  busy?: boolean;
  disabled?: boolean;
  icon?: IconName;
  /**
   * Lower, with smaller text in the body face instead of that of headings.
   */
  compact?: boolean;
  /**
   * Applied last, so it wins over the button's own look.
   */
  style?: StyleProp<ViewStyle>;
};

export function Button({
  label,
  about,
  onPress,
  kind = 'primary',
  busy = false,
  disabled,
  icon,
  compact,
  style,
}: Props) {
  const theme = useTheme();
  // Called on each draw, with false as well, since hooks must run in the same order every time.
  useShownBusy(busy);
  const { c } = theme;
  // A kind that isn't in the table gets plain ink on no fill instead of failing as it is taken
  // apart.
  const [fill, ink] = {
    primary: [c.accent, c.accentInk],
    danger: [c.danger, dangerInk(theme)],
    secondary: [c.surface, c.ink],
    ghost: ['transparent', c.accentText],
  }[kind] ?? ['transparent', c.ink];
  // Leaving out disabled counts as enabled. The shadow of a primary button depends on this as
  // well, so it goes while the button is busy.
  const idle = !busy && !disabled;
  // Its label often says what is still missing, so it stays readable.
  const isOff = disabled && !busy;
  // Spinner, icon and label share this colour. A disabled ghost gets it too but stays without a
  // fill, where the other kinds turn to the surface colour.
  const color = isOff ? c.muted : ink;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={about ? `${label} ${about}` : label}
      aria-busy={busy}
      disabled={!idle}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        compact && styles.compact,
        { backgroundColor: isOff && kind !== 'ghost' ? c.surface : fill, opacity: pressed ? 0.85 : 1 },
        kind === 'primary' && idle && { boxShadow: `0 6px 12px ${c.accent}47` },
        style,
      ]}
    >
      {busy ? <ActivityIndicator color={color} /> : icon && <Icon name={icon} size={20} color={color} />}
      <Text weight="bold" size={compact ? 15 : 17} display={!compact} style={[styles.label, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    minHeight: 54,
    borderRadius: 27,
    paddingVertical: 6,
    paddingHorizontal: 24,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  compact: { minHeight: 44, borderRadius: 22, paddingHorizontal: 18 },
  label: { flexShrink: 1, textAlign: 'center' },
});
