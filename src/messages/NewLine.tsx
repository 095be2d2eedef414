/*
 * Draws the word "New" between two thin lines in the accent colour, which a screen reader meets as
 * a single item, "New messages".
 */
import { StyleSheet, View } from 'react-native';
import { hexA } from '@/rules';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

/** Above the first message that was new when I came to the chat. */
export function NewLine() {
  const { c } = useTheme();
  // One element used on both sides: each copy grows by the same `flex: 1`, which keeps the word in
  // the middle.
  const line = <View style={[styles.line, { backgroundColor: hexA(c.accent, 0.5) }]} />;
  return (
    <View accessible accessibilityLabel="New messages" style={styles.row}>
      {line}
      <Text tone="accent" weight="bold" size={12}>
        New
      </Text>
      {line}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 6, paddingHorizontal: 16 },
  line: { flex: 1, height: 1 },
});
