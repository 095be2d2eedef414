/*
 * Draws a small red badge that screen readers announce as "Live" whatever `label` shows, and that
 * keeps its full width in a crowded row.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';

/** Marks somebody who is streaming right now. */
export const LivePill = ({ label = 'LIVE' }: { label?: string }) => (
  <View accessible accessibilityRole="image" accessibilityLabel="Live" style={styles.pill}>
    <Text size={10} weight="bold" style={styles.text}>
      {label}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  pill: {
    flexShrink: 0,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 5,
    backgroundColor: '#c42b1c',
  },
  text: { color: '#fff', letterSpacing: 0.4 },
});
