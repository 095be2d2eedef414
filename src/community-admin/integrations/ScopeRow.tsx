/*
 * Draws one permission as a checkbox row. It keeps no state: a press only calls `onPress`, and the
 * tick changes when the caller passes a new `value`.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Text, Tick } from '@/ui/controls';
import { N } from '@/ui/night/palette';

type Props = { name: string; what: string; value: boolean; onPress: () => void; last: boolean };

/** Something that a key may do, or not. */
export const ScopeRow = ({ name, what, value, onPress, last }: Props) => (
  <Pressable
    accessibilityRole="checkbox"
    accessibilityLabel={`${name}. ${what}`}
    aria-checked={value}
    onPress={onPress}
    style={({ pressed }) => [styles.row, !last && styles.divided, pressed && { backgroundColor: N.card2 }]}
  >
    <Tick value={value} size={22} radius={6} />
    <View style={styles.texts}>
      <Text size={15} weight="bold">
        {name}
      </Text>
      <Text size={13} tone="muted">
        {what}
      </Text>
    </View>
  </Pressable>
);

/**
 * A minimum height lets a long explanation make the row taller. `flex: 1` with `minWidth: 0` makes
 * the texts wrap beside the tick instead of running out of the row.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 60,
    paddingHorizontal: 14,
    paddingVertical: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
  },
  divided: { borderBottomWidth: 1, borderBottomColor: N.line },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
