/*
 * Rates a password as four bars and a word, both taken from the one number that strengthOf gives.
 * A screen reader meets the whole meter as a single image, named by that word.
 */
import { StyleSheet, View } from 'react-native';
import { STRENGTH_LABELS, strengthOf } from '@/rules';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

export function PasswordStrength({ password }: { password: string }) {
  const { c } = useTheme();
  const strength = strengthOf(password);
  const label = STRENGTH_LABELS[strength];
  // A strength of 2 fills two bars in the away colour. From 3 up they take the online colour,
  // below 2 the dnd colour, and at 0 none is filled.
  const fill = strength >= 3 ? c.online : strength === 2 ? c.away : c.dnd;
  return (
    <View accessible role="img" accessibilityLabel={`Password strength: ${label}`} style={styles.meter}>
      <View style={styles.bars}>
        {[1, 2, 3, 4].map((bar) => (
          <View key={bar} style={[styles.bar, { backgroundColor: bar <= strength ? fill : c.line }]} />
        ))}
      </View>
      <Text size={13} weight="bold" tone={strength >= 3 ? 'online' : strength === 2 ? 'ink2' : 'danger'}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  meter: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 8, minHeight: 18 },
  bars: { flex: 1, flexDirection: 'row', gap: 4 },
  bar: { flex: 1, height: 4, borderRadius: 2 },
});
