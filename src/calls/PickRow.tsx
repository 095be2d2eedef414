/*
 * Draws one row of a list as a checkbox: a photo if given, two lines of text and a tick. It holds
 * no state: whether it is ticked comes from picked or ringing, and a press only calls onPress, so
 * the list has to pass the new value back. A ringing row can't be pressed, whatever disabled says.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Text, Tick } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

type Props = {
  label: string;
  /**
   * Gives way to "Ringing…" while they are rung.
   */
  detail: string;
  picked: boolean;
  onPress: () => void;
  /** Already rung: picked, and not to be changed. */
  ringing?: boolean;
  /**
   * Fades the row and takes no presses, but leaves its tick as it was.
   */
  disabled?: boolean;
  /** Their photo. */
  children?: ReactNode;
};

/** Somebody who can be picked for a call. */
export function PickRow({ label, detail, picked, onPress, ringing, disabled, children }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      needsOffscreenAlphaCompositing
      accessibilityRole="checkbox"
      aria-checked={picked || ringing}
      accessibilityLabel={ringing ? `${label}, ringing` : label}
      disabled={disabled || ringing}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        pressed && { backgroundColor: c.surface },
        (ringing || disabled) && styles.fixed,
      ]}
    >
      {children}
      <View style={styles.names}>
        <Text weight="bold" numberOfLines={1}>
          {label}
        </Text>
        <Text tone="muted" size={14} numberOfLines={1}>
          {ringing ? 'Ringing…' : detail}
        </Text>
      </View>
      <Tick value={picked || Boolean(ringing)} size={22} radius={11} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 20 },
  fixed: { opacity: 0.6 },
  names: { flex: 1, minWidth: 0 },
});
