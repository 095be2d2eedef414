/*
 * Draws a one-line bar with the first pin of the list and opens the full list on a press. It
 * relies on the pins coming newest first, the order in which setPinned places them, and draws
 * nothing for an empty list.
 */
import { Pressable, StyleSheet } from 'react-native';
import type { ChatPins } from '@/core/records';
import { plural } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { pinText } from './usePins';

type Props = { pins: ChatPins['pins']; onOpen: () => void };

/** The newest pin, above the messages. */
export function PinnedBar({ pins, onOpen }: Props) {
  const { c } = useTheme();
  const [newest] = pins;
  // Stands after useTheme so that the same hooks run whether or not there are pins.
  if (!newest) return null;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${plural(pins.length, 'pinned message')}. Show them`}
      onPress={onOpen}
      android_ripple={{ color: c.line }}
      style={({ pressed }) => [
        styles.bar,
        { backgroundColor: pressed ? c.surface : c.barBg, borderColor: c.line },
      ]}
    >
      <Icon name="pin" size={16} color={c.accentText} />
      <Text size={14} numberOfLines={1} style={styles.text}>
        {pinText(newest.message)}
      </Text>
      {pins.length > 1 && (
        <Text size={12} weight="bold" tone="muted">
          {pins.length} pinned
        </Text>
      )}
      <Icon name="chevronRight" size={16} color={c.muted} />
    </Pressable>
  );
}

/**
 * The text takes the width that is left, which keeps the count and the arrow at the right edge.
 */
const styles = StyleSheet.create({
  bar: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  text: { flex: 1 },
});
