import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Text, type Tone } from './Text';

type Props = {
  label: string;
  onPress: () => void;
  /** "link" when it leads to another screen. */
  role?: 'button' | 'link';
  tone?: Tone;
  /** At the foot of a card, among small text. */
  compact?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Something to do by pressing its words. */
export function TextButton({
  label,
  onPress,
  role = 'button',
  tone = 'accent',
  compact,
  disabled,
  style,
}: Props) {
  return (
    <Pressable
      accessibilityRole={role}
      disabled={disabled}
      hitSlop={compact ? 10 : 4}
      onPress={onPress}
      style={({ pressed }) => [styles.button, compact && styles.compact, pressed && styles.pressed, style]}
    >
      <Text size={compact ? 13 : 15} weight="bold" tone={disabled ? 'faint' : tone} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Its words reach to its edges, so the keyboard's ring stands around them.
  button: { minHeight: 40, justifyContent: 'center', borderRadius: 8, outlineOffset: 1 },
  compact: { minHeight: 24 },
  pressed: { opacity: 0.7 },
  label: { textAlign: 'center' },
});
