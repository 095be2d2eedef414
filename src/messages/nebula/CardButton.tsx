import { Pressable, type PressableProps, StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';

const KINDS = {
  green: { fill: N.green, edge: N.green, ink: '#ffffff' },
  amber: { fill: N.amber, edge: N.amber, ink: N.amberInk },
  danger: { fill: 'transparent', edge: N.edge2, ink: N.redText },
  plain: { fill: 'transparent', edge: N.edge2, ink: N.ink },
};

type Props = Omit<PressableProps, 'style' | 'children'> & { label: string; kind?: keyof typeof KINDS | null };

/** A button that belongs to one message. */
export function CardButton({ label, kind, ...pressable }: Props) {
  const { fill, edge, ink } = KINDS[kind ?? 'plain'];
  const strong = useStrongEdge();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      {...pressable}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: fill, borderColor: edge },
        fill === 'transparent' && strong,
        pressed && styles.pressed,
      ]}
    >
      <Text size={14} weight="bold" style={[styles.label, { color: ink }]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 40,
    maxWidth: '100%',
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 12,
    borderWidth: 1,
  },
  pressed: { opacity: 0.7 },
  label: { textAlign: 'center' },
});
