/*
 * Draws a labelled switch whose whole row can be pressed. The value belongs to the parent: a press
 * only reports the opposite of the current one, and the mark moves when the parent passes the new
 * value back. `disabled` and `waits` both stop presses, but only `disabled` dims the row.
 */
import { type ReactNode, useId } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { described } from '@/platform/fields';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { ToggleMark } from '@/ui/night/Toggle';

type Props = {
  icon?: ReactNode;
  label: string;
  /** Beneath the label. */
  sub?: string;
  value: boolean;
  /**
   * Gets the wanted value, not the present one: pressing a row that is on calls it with false.
   */
  onChange: (value: boolean) => void;
  disabled?: boolean;
  /**
   * Falls back to the label; worth setting where the label alone doesn't say what is switched.
   */
  accessibilityLabel?: string;
  /** Another change is being saved: this one waits, and looks as ever. */
  waits?: boolean;
  /** No line beneath. */
  last?: boolean;
};

/** A row of a `Card` that is a switch. */
export function ToggleRow({
  icon,
  label,
  sub,
  value,
  onChange,
  disabled = false,
  waits = false,
  last,
  accessibilityLabel = label,
}: Props) {
  // Ties the row to the text beneath its label, which carries the same id, so that it can serve as
  // the row's description.
  const about = useId();
  return (
    <Pressable
      needsOffscreenAlphaCompositing
      accessibilityRole="switch"
      accessibilityLabel={accessibilityLabel}
      aria-checked={value}
      {...described(about, sub)}
      disabled={disabled || waits}
      onPress={() => onChange(!value)}
      style={({ pressed }) => [
        styles.row,
        !last && styles.divided,
        pressed && { backgroundColor: N.card2 },
        disabled && { opacity: 0.45 },
      ]}
    >
      {icon}
      <View style={styles.texts}>
        <Text size={15} weight="bold">
          {label}
        </Text>
        {sub !== undefined && (
          <Text nativeID={about} size={12} tone="muted">
            {sub}
          </Text>
        )}
      </View>
      <ToggleMark amber value={value} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    paddingHorizontal: 14,
    paddingVertical: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  divided: { borderBottomWidth: 1, borderBottomColor: N.line },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
