import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';

/** Names the day between two fine lines. */
export const DayLine = ({ day }: { day: string }) => (
  <View style={styles.row}>
    <View style={styles.line} />
    <Text
      size={11}
      weight="bold"
      numberOfLines={1}
      accessibilityRole="header"
      tone="muted"
      style={styles.day}
    >
      {day}
    </Text>
    <View style={styles.line} />
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginTop: 16,
    marginBottom: 6,
    paddingHorizontal: 16,
  },
  line: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: N.line2 },
  day: { textTransform: 'uppercase', letterSpacing: 0.6 },
});
