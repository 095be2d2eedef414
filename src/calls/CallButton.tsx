/*
 * Draws a large rounded button with an icon beside its text, both in one ink. The colour decides
 * the look: given one, the button is filled and its content takes the call theme's ink; given
 * none, border, icon and text share the green of OUTLINE. The label is both the visible text and
 * what a screen reader says.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import type { IconName } from '@/ui/icons';
import { call } from '@/ui/theme';

type Props = {
  label: string;
  icon: IconName;
  /** Without one, only its outline is drawn, in green. */
  color?: string;
  onPress: () => void;
};

/** One of the big buttons for a call that rings. Those in a row are equally wide. */
export const CallButton = ({ label, icon, color, onPress }: Props) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    onPress={onPress}
    style={({ pressed }) => [
      styles.button,
      color ? { backgroundColor: color } : styles.outline,
      pressed && styles.pressed,
    ]}
  >
    <Icon name={icon} size={22} color={color ? call.ink : OUTLINE} />
    <Text
      size={19}
      weight="bold"
      maxFontSizeMultiplier={1.3}
      style={[styles.label, { color: color ? call.ink : OUTLINE }]}
    >
      {label}
    </Text>
  </Pressable>
);

/**
 * Has to stand above the styles, which read it as the module loads; the component reads it only
 * when drawn.
 */
const OUTLINE = '#7FD6A0';

const styles = StyleSheet.create({
  button: {
    flex: 1,
    minHeight: 56,
    borderRadius: 28,
    paddingHorizontal: 6,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  outline: { borderWidth: 2, borderColor: OUTLINE },
  pressed: { opacity: 0.8 },
  label: { flexShrink: 1, textAlign: 'center' },
});
