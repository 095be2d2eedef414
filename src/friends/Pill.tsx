import { Pressable, StyleSheet } from 'react-native';
import { waitingButton } from '@/platform/buttons';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

type Props = {
  label: string;
  /** What a screen reader says instead, because it doesn't see whose button it is. */
  name?: string;
  accent?: boolean;
  /** It's being done: a press would do nothing. */
  busy?: boolean;
  onPress: () => void;
};

/** A small button at the end of somebody's row. */
export function Pill({ label, name = label, accent = false, busy = false, onPress }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={name}
      hitSlop={4}
      {...waitingButton(busy)}
      onPress={() => !busy && onPress()}
      style={({ pressed }) => [
        styles.pill,
        { backgroundColor: accent ? c.accent : c.surface, opacity: busy ? 0.5 : pressed ? 0.8 : 1 },
      ]}
    >
      <Text size={14} weight="bold" tone={accent ? 'accentInk' : 'ink'}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexShrink: 0,
    minHeight: 40,
    borderRadius: 20,
    paddingHorizontal: 16,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
