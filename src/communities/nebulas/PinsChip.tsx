import { Pressable, StyleSheet } from 'react-native';
import { hexA, plural } from '@/rules';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';

type Props = { count: number; onPress: () => void };

export function PinsChip({ count, onPress }: Props) {
  const edge = useStrongEdge();
  if (count === 0) return null;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={plural(count, 'pinned message')}
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, edge, pressed && styles.pressed]}
    >
      <Text size={12} weight="bold">
        📌 {count}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 30,
    paddingHorizontal: 10,
    borderRadius: 15,
    borderWidth: 1,
    borderColor: N.edge2,
    backgroundColor: N.raised,
    justifyContent: 'center',
  },
  pressed: { borderColor: N.amber, backgroundColor: hexA(N.amber, 0.16) },
});
