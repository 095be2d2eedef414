import { Pressable, StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { accentOf } from '@/rules';
import { Text, Tick } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';

/**
 * The sheet holds the answer, so it outlasts this step: who goes back and returns finds the box as
 * it was.
 */
type Props = { c: ConstellationDetail; agreed: boolean; onAgree: (agreed: boolean) => void };

export function RulesStep({ c, agreed, onAgree }: Props) {
  const edge = useStrongEdge();
  return (
    <>
      {c.rules?.map((rule, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a rule is known by its number
        <View key={at} style={styles.rule}>
          <Text size={15} weight="bold" style={[styles.number, { color: accentOf(c).color }]}>
            {at + 1}
          </Text>
          <Text size={15} style={styles.text}>
            {rule}
          </Text>
        </View>
      ))}
      <Pressable
        accessibilityRole="checkbox"
        aria-checked={agreed}
        onPress={() => {
          haptic.select();
          // A second press takes the agreement back, and the sheet's button is blocked again.
          onAgree(!agreed);
        }}
        style={({ pressed }) => [styles.agree, edge, pressed && { backgroundColor: N.raised }]}
      >
        <Tick value={agreed} size={22} radius={7} />
        <Text size={15} weight="medium" style={styles.text}>
          I agree to the house rules
        </Text>
      </Pressable>
    </>
  );
}

/**
 * Number and text share a line height of 22, so their first lines meet. The number's least width
 * keeps the texts of rules 1 to 9 in line.
 */
const styles = StyleSheet.create({
  rule: { flexDirection: 'row', gap: 12 },
  number: { minWidth: 18, lineHeight: 22 },
  text: { flex: 1, lineHeight: 22 },
  agree: {
    minHeight: 52,
    marginTop: 4,
    paddingHorizontal: 14,
    paddingVertical: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.card2,
  },
});
