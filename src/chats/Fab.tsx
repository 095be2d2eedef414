/*
 * Draws a round-ended button with an icon and a label, laid over its parent instead of taking up
 * room in it. Its colours come from the theme and its height above the edge partly from the layout
 * store, so it redraws when either changes. What a tap does is left wholly to `onPress`.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { useTabTip } from '@/ui/layout';
import { useTheme } from '@/ui/theme';

type Props = { label: string; icon: IconName; onPress: () => void };

/** What a list is most often opened for, floating over its lower right corner. */
export function Fab({ label, icon, onPress }: Props) {
  const { c } = useTheme();
  // Added to the 16 of the lower margin: a height of 20 puts the button 36 above the bottom.
  const tip = useTabTip((s) => s.height);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [
        styles.fab,
        { bottom: 16 + tip, backgroundColor: c.accent, boxShadow: `0 6px 16px ${c.shadow}` },
        pressed && styles.pressed,
      ]}
    >
      <Icon name={icon} size={22} color={c.accentInk} />
      <Text weight="bold" style={{ color: c.accentInk }}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  fab: {
    position: 'absolute',
    right: 16,
    minHeight: 56,
    paddingHorizontal: 20,
    borderRadius: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  pressed: { opacity: 0.9 },
});
