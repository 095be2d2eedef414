/*
 * Shows a bold, centred label that can be pressed and dims meanwhile. It counts as a link unless
 * the caller gives it the role of a button.
 */
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Text, type Tone } from '@/ui/controls';

type Props = {
  label: string;
  onPress: () => void;
  /** "link" when it leads to another screen. */
  role?: 'link' | 'button';
  tone?: Tone;
  size?: number;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function TextLink({
  label,
  onPress,
  role = 'link',
  tone = 'accent',
  size = 15,
  disabled,
  style,
}: Props) {
  // The caller's style comes last, so it wins over the padding and the dimming.
  return (
    <Pressable
      accessibilityRole={role}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressed, style]}
    >
      <Text size={size} weight="bold" tone={tone} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The padding and the hitSlop together add 2 × 10 + 2 × 4 = 28 to the height that takes a press.
 */
const styles = StyleSheet.create({
  link: { paddingVertical: 10, borderRadius: 8 },
  pressed: { opacity: 0.7 },
  label: { textAlign: 'center' },
});
