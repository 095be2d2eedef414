import { Pressable } from 'react-native';
import { Text } from '@/ui/controls';

type Props = { label: string; onPress: () => void };

/** A small thing to do at the foot of a card. */
export function TextButton({ label, onPress }: Props) {
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => pressed && { opacity: 0.7 }}
    >
      <Text size={13} weight="bold" tone="accent">
        {label}
      </Text>
    </Pressable>
  );
}
