/*
 * Sums up the waiting messages in a single pill that opens their list, and draws nothing when
 * there are none. The first item is taken for the next to go, so the caller must pass them in
 * order of sending time. One failed message turns the whole pill to the danger colours, and its
 * text then replaces the count and the time.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { ScheduledMessage } from '@/core/records';
import { plural } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { whenLabel } from './whenLabel';

type Props = { items: readonly ScheduledMessage[]; onOpen: () => void };

/** Over the field: how many messages of mine wait to be sent, and when the next one goes. */
export const ScheduledStrip = ({ items, onOpen }: Props) =>
  items[0] && <Strip next={items[0]} items={items} onOpen={onOpen} />;

/**
 * As a component of its own, it runs its hooks, the clock among them, only while there is a
 * message to show.
 */
function Strip({ next, items, onOpen }: Props & { next: ScheduledMessage }) {
  const { c } = useTheme();
  const now = useNow(60_000);
  // Looks at the whole list and not just at `next`: a failure in third place counts too.
  const hasFailed = items.some(({ failed }) => failed);
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${plural(items.length, 'scheduled message')}. Show them`}
        hitSlop={4}
        onPress={onOpen}
        style={({ pressed }) => [
          styles.pill,
          { backgroundColor: hasFailed ? c.dangerSoft : c.surface, opacity: pressed ? 0.7 : 1 },
        ]}
      >
        <Icon name="clock" size={16} color={hasFailed ? c.danger : c.accentText} />
        <Text
          size={13}
          weight="bold"
          numberOfLines={1}
          tone={hasFailed ? 'danger' : 'ink'}
          style={styles.text}
        >
          {hasFailed
            ? "A scheduled message couldn't be sent"
            : `${items.length} scheduled · next ${whenLabel(next.sendAt, now)}`}
        </Text>
        <Icon name="chevronRight" size={14} color={hasFailed ? c.danger : c.muted} />
      </Pressable>
    </View>
  );
}

/**
 * `text` may shrink, so a long label is cut off within its one line and doesn't push the chevron
 * out of the pill.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 12, flexShrink: 1, overflow: 'hidden' },
  pill: {
    flexShrink: 1,
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderRadius: 18,
  },
  text: { flexShrink: 1 },
});
