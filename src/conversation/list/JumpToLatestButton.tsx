/*
 * Draws the floating button that leads to the newest message, with a label when new ones have
 * come. The caller decides when it is visible and what pressing does.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { newLabel } from './newSince';

/**
 * Fixed colours used in place of the theme when night is set. Each colour read from paint below
 * needs its name here too.
 */
const NIGHT = {
  sheet: '#2a1c17',
  line: '#4a372b',
  ink: '#f5ede6',
  accent: '#ffb347',
  accentInk: '#1c1210',
  shadow: 'rgba(0,0,0,0.45)',
};

type Props = { visible: boolean; count: number; onPress: () => void; night?: boolean };

export function JumpToLatestButton({ visible, count, onPress, night }: Props) {
  const { c } = useTheme();
  if (!visible) return null;
  const paint = night ? NIGHT : c;
  const isNew = count > 0;
  // The label and the arrow share this colour, which has to stand out from the accent or from the
  // sheet.
  const ink = isNew ? paint.accentInk : paint.ink;
  const shadow = `0 4px 12px ${paint.shadow}`;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={isNew ? `Jump to latest, ${newLabel(count)}` : 'Jump to latest'}
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        // A rim sets it off from my own messages, which have its colour.
        { boxShadow: isNew ? `0 0 0 2px ${paint.sheet}, ${shadow}` : shadow, opacity: pressed ? 0.88 : 1 },
        isNew
          ? { backgroundColor: paint.accent }
          : { backgroundColor: paint.sheet, borderWidth: 1, borderColor: paint.line },
      ]}
    >
      {isNew && (
        <Text weight="bold" size={14} style={{ color: ink }}>
          {newLabel(count)}
        </Text>
      )}
      <Icon name="arrowDown" size={20} color={ink} />
    </Pressable>
  );
}

/**
 * Without a label, the icon and padding come to 20 + 2 × 11 = 42, so minWidth makes it a circle of
 * 44. A label widens it into a pill.
 */
const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: 14,
    bottom: 12,
    minWidth: 44,
    height: 44,
    borderRadius: 22,
    paddingHorizontal: 11,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
});
