/*
 * Shows one tab for each of FILTERS and reports a press through onSelect. Which tab is selected
 * isn't kept here: it follows the filter that the parent hands back. The pending tab also carries
 * a badge, which reads the store by itself, so that a new request redraws the badge and not the
 * row of tabs.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useStore } from '@/core/stores/store';
import { shortCount } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { dangerInk, useHighContrast, useTheme } from '@/ui/theme';
import { FILTERS, type Filter } from './entries';

/**
 * Typed by Filter, so a filter added to FILTERS doesn't compile until it has a label here.
 */
const LABELS: Record<Filter, string> = {
  online: 'Online',
  all: 'All',
  pending: 'Pending',
  blocked: 'Blocked',
};

type Props = { filter: Filter; onSelect: (filter: Filter) => void };

/** Which friends are listed. */
export function FilterTabs({ filter, onSelect }: Props) {
  const { c } = useTheme();
  return (
    <View accessibilityRole="tablist" accessibilityLabel="Friends filter" style={styles.tabs}>
      {FILTERS.map((key) => {
        const selected = key === filter;
        return (
          <Pressable
            key={key}
            accessibilityRole="tab"
            aria-selected={selected}
            hitSlop={{ top: 4, bottom: 4 }}
            onPress={() => onSelect(key)}
            style={({ pressed }) => [
              styles.tab,
              selected
                ? { backgroundColor: c.accentSoft, borderColor: c.accentSoft }
                : { borderColor: c.fieldLine },
              pressed && styles.pressed,
            ]}
          >
            {selected && <Icon name="check" size={14} color={c.accentText} strokeWidth={2.4} />}
            <Text size={14} weight={selected ? 'bold' : 'medium'} tone={selected ? 'accent' : 'ink2'}>
              {LABELS[key]}
            </Text>
            {key === 'pending' && <RequestCount />}
          </Pressable>
        );
      })}
    </View>
  );
}

function RequestCount() {
  const theme = useTheme();
  const ink = useHighContrast() ? dangerInk(theme) : '#FFFFFF';
  // Only incoming requests count, although the pending list shows outgoing ones too: with two
  // received and one sent, the badge says 2.
  const count = useStore((s) => s.friends.incoming.length);
  if (count === 0) return null;
  // The badge has a fixed height of 18, so its text must not grow with the system's font size. As
  // wide as it is high at least, it is a circle around a single digit.
  return (
    <View style={[styles.count, { backgroundColor: theme.c.dnd }]}>
      <Text size={11} weight="bold" allowFontScaling={false} style={{ color: ink }}>
        {shortCount(count)}
      </Text>
    </View>
  );
}

/**
 * A tab is 40 high and its hitSlop adds 4 above and below, which makes 48 to touch.
 */
const styles = StyleSheet.create({
  // They fit a phone 360 wide. In a narrower pane and with large text they take two lines.
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: 5 },
  tab: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 20,
  },
  pressed: { opacity: 0.7 },
  count: {
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
