/*
 * A pressable pill with a bold text label, dimmed while it is held down. Without `about`, a screen
 * reader falls back to the label inside it.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { look } from './watchLook';

type Props = {
  label: string;
  /** What a screen reader says in its place. */
  about?: string;
  onPress: () => void;
};

export const WatchPill = ({ label, about, onPress }: Props) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={about}
    onPress={onPress}
    style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
  >
    <Text size={14} weight="bold" style={styles.text}>
      {label}
    </Text>
  </Pressable>
);

/**
 * The radius is half the least height, so the ends are round at 40 and the pill can still grow
 * with large text.
 */
const styles = StyleSheet.create({
  pill: {
    minHeight: 40,
    justifyContent: 'center',
    borderRadius: 20,
    paddingHorizontal: 16,
    paddingVertical: 6,
    backgroundColor: look.button,
  },
  pressed: { opacity: 0.7 },
  text: { color: look.ink },
});
