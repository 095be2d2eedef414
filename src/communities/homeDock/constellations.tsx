/*
 * Holds the dock's pieces for constellations: a header, a strip of icons and a row for the inbox.
 * Their presses go through `leaveBy`, so the dock is closed before the screen changes. What they
 * show comes from the shared stores, and `large` only changes looks.
 */
import { useEffect } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { ConstellationCard } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';
import { startCommunity, useCommunity } from '@/core/stores/inbox';
import { flyToInbox, flyToPlace } from '@/navigation';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { CountBadge } from '@/ui/night/CountBadge';
import { Glyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { newsOf } from '../home/strip';
import { closeHomeDock } from './homeDock';

/** Closes the dock, and flies. */
export const leaveBy = (fly: () => void) => () => {
  // Builds a press handler and doesn't act by itself. The dock's state is cleared first, so it
  // isn't left open over the place flown to. `fly` gets no arguments, which keeps the press event
  // out of functions such as `flyToPlace` that take an optional target.
  closeHomeDock();
  fly();
};

export const Head = ({ large }: { large?: boolean }) => (
  <View style={styles.head}>
    <Text display size={large ? 24 : 18} numberOfLines={1} accessibilityRole="header" style={styles.title}>
      Constellations
    </Text>
    <NightButton label="Open" accessibilityLabel="Open Constellations" onPress={leaveBy(flyToPlace)} />
  </View>
);

/** All of mine, in my order. */
export function Icons() {
  // Drawn in the order of the store's array; nothing is sorted here.
  const cards = useCx((s) => s.cards);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.icons}
    >
      {cards.map((card) => (
        <CardIcon key={card.id} card={card} />
      ))}
    </ScrollView>
  );
}

function CardIcon({ card }: { card: ConstellationCard }) {
  // One mark at most is shown: a mention wins over voice, and voice over unread. A card with 2
  // mentions, a voice and 5 unread gets only the mention badge, whose count is given as 1 however
  // many there are. The accessibility label is built separately by `newsOf`.
  const { id, name, mentionCount, unreadCount, voice } = card;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={name + newsOf(card)}
      onPress={leaveBy(() => flyToPlace({ constellationId: id, nebulaId: null }))}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <ConstellationIcon c={card} size={50} />
      {mentionCount > 0 ? (
        <CountBadge mention count={1} style={styles.mention} />
      ) : voice ? (
        <View style={[styles.dot, styles.voice]} />
      ) : (
        unreadCount > 0 && <View style={[styles.dot, styles.unread]} />
      )}
    </Pressable>
  );
}

export function InboxRow({ large }: { large?: boolean }) {
  // Counts as 0 until the inbox is there, so the row begins as a plain "Inbox" without the pill.
  const count = useCommunity((s) => s.inbox?.all ?? 0);
  // Passed as the effect itself, so it runs on mount, and if it returns a function, React calls
  // that on unmount.
  useEffect(startCommunity, []);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={count > 0 ? `Inbox, ${count} new` : 'Inbox'}
      onPress={leaveBy(flyToInbox)}
      style={({ pressed }) => [styles.inbox, large && styles.edged, pressed && styles.pressed]}
    >
      <Glyph name="inbox" size={20} color={N.ink2} />
      <Text size={15} weight="medium" style={styles.name}>
        Inbox
      </Text>
      {count > 0 && (
        <View style={styles.pill}>
          <Text size={12} weight="bold" style={{ color: N.violetInk }}>
            {count} new
          </Text>
        </View>
      )}
      {large && <Icon name="chevronRight" size={16} color={N.faint} />}
    </Pressable>
  );
}

/**
 * `edged` comes after `inbox` in the style array, so its margins and padding of 14 replace 12 and
 * 10. `flexGrow: 0` stops the horizontal ScrollView from taking spare height. The dots have a
 * border in the background colour, which cuts them out from the icon; voice sits at the bottom
 * corner and unread at the top.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 18, paddingRight: 14 },
  title: { flex: 1 },
  strip: { flexGrow: 0 },
  icons: { gap: 12, paddingHorizontal: 18, paddingVertical: 6 },
  pressed: { opacity: 0.7 },
  mention: { position: 'absolute', top: -5, right: -6 },
  dot: {
    position: 'absolute',
    right: -3,
    width: 14,
    height: 14,
    borderWidth: 2,
    borderRadius: 7,
    borderColor: N.bg,
  },
  voice: { bottom: -3, backgroundColor: N.online },
  unread: { top: -3, backgroundColor: N.orange },
  inbox: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginHorizontal: 12,
    paddingHorizontal: 10,
    borderRadius: 16,
  },
  edged: {
    marginTop: 8,
    marginHorizontal: 14,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
  },
  name: { flex: 1 },
  pill: { paddingHorizontal: 10, paddingVertical: 3, borderRadius: 12, backgroundColor: N.violet },
});
