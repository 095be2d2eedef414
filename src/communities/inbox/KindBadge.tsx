/*
 * Draws a small round mark for the kind of an inbox item, set over the lower right corner of the
 * box that holds it.
 */
import { StyleSheet, View } from 'react-native';
import type { InboxItem } from '@/core/constellationRecords';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';

/**
 * Keyed by the item's own kinds, so that a new kind without a mark and colours doesn't compile.
 */
const KINDS: Record<InboxItem['kind'], { mark: string; fill: string; ink: string }> = {
  mention: { mark: '@', fill: N.orange, ink: N.orangeInk },
  reply: { mark: '↩', fill: '#1789ad', ink: '#ffffff' },
  event: { mark: '★', fill: '#8b3fd9', ink: '#ffffff' },
  request: { mark: '+', fill: N.green, ink: '#ffffff' },
};

/** What kind of news somebody's face stands for. */
export function KindBadge({ kind }: Pick<InboxItem, 'kind'>) {
  const { mark, fill, ink } = KINDS[kind];
  // The mark ignores the system's font size, as the circle stays 20 wide whatever that is.
  return (
    <View style={[styles.badge, { backgroundColor: fill }]}>
      <Text size={12} weight="bold" allowFontScaling={false} style={{ color: ink, lineHeight: 16 }}>
        {mark}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    right: -5,
    bottom: -5,
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
