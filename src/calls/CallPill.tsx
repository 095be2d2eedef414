/*
 * Draws a compact pressable with an icon, a text or both, in the theme's green with content in its
 * background colour. Which props are given decides the shape: the base is round, text widens it,
 * and small lowers it for list rows. While disabled it takes no presses and is drawn at half
 * opacity, whether pressed or not.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import type { IconName } from '@/ui/icons';
import { useTheme } from '@/ui/theme';

type Props = {
  /** What a screen reader says. */
  label: string;
  /**
   * Left out, the pill gets no side padding and stays 36 by 36 around its icon.
   */
  text?: string;
  icon?: IconName;
  /** For a row of a list. */
  small?: boolean;
  disabled?: boolean;
  onPress: () => void;
};

/** A small green way into a call that runs. */
export function CallPill({ label, text, icon, small, disabled, onPress }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      needsOffscreenAlphaCompositing={disabled}
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={disabled}
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        text !== undefined && styles.wide,
        small && styles.small,
        { backgroundColor: c.onlineText, opacity: disabled ? 0.5 : pressed ? 0.7 : 1 },
      ]}
    >
      {icon && <Icon name={icon} size={18} color={c.bg} />}
      {text && (
        <Text size={small ? 13 : 15} weight="bold" numberOfLines={1} style={{ color: c.bg }}>
          {text}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * The order in which the pill applies these matters: small comes after wide, so its padding of 12
 * replaces 14 and its height of 28 replaces 36.
 */
const styles = StyleSheet.create({
  pill: {
    minWidth: 36,
    minHeight: 36,
    borderRadius: 18,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  wide: { paddingHorizontal: 14 },
  small: { minHeight: 28, borderRadius: 14, paddingHorizontal: 12 },
});
