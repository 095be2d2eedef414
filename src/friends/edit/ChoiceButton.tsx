/*
 * Draws a pressable box with the caller's content at the start and a down chevron at the end. It
 * holds no value of its own: the caller passes what is shown as children and does the choosing in
 * onPress.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

type Props = {
  /**
   * Read out in place of the children, so it has to name the current value too.
   */
  label: string;
  disabled?: boolean;
  onPress: () => void;
  /**
   * Comes last in the style list, so it overrides the box's own colours.
   */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Looks like a field, and opens a sheet to choose from. */
export function ChoiceButton({ label, disabled, onPress, style, children }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      needsOffscreenAlphaCompositing={disabled}
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.box,
        { backgroundColor: c.field, borderColor: c.fieldLine, opacity: disabled ? 0.5 : pressed ? 0.8 : 1 },
        style,
      ]}
    >
      <View style={styles.content}>{children}</View>
      <Icon name="chevronDown" size={18} color={c.muted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: 12,
  },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
});
