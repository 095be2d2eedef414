/*
 * Shows up to five nebulas with news as a section of its own above the chats. The rows come from
 * the constellation store, which is asked to refresh whenever the screen gains focus. One hook
 * decides whether the section stands, and the chat list uses the same hook to decide whether the
 * chats need a heading, so both go by the same answer. Pressing a row opens its nebula.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { NewsItem } from '@/core/constellationRecords';
import { firstNameOf, shortAge } from '@/core/format';
import { refreshNews } from '@/core/stores/constellationLists';
import { useCx, useCxAvailable } from '@/core/stores/constellations';
import { openPlace } from '@/navigation';
import { plural, shortCount } from '@/rules';
import { useNow } from '@/ui/clocks';
import { SectionLabel, Text } from '@/ui/controls';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { N } from '@/ui/night/palette';
import { useTheme } from '@/ui/theme';

/**
 * What goes beyond this is left out without a hint: of 8 items, the first 5 show, in the store's
 * order.
 */
const SHOWN = 5;

/** In a narrower window, at the usual text size, a constellation's name beside its nebula's would be a dot. */
const ROOMY = 290;

/**
 * The call of useCx has to stay left of the &&. On the right it would be skipped while isAvailable
 * is false, and React needs the same hooks to run on each drawing.
 */
export function useHasNews(): boolean {
  const isAvailable = useCxAvailable();
  return useCx((s) => s.news.length > 0) && isAvailable;
}

/** Nebulas in which something is new, among the chats. */
export function ChatsNews() {
  const now = useNow(60_000);
  const news = useCx((s) => s.news);
  const hasNews = useHasNews();
  // Stands before the early return, because an empty section has to ask for news as well.
  // useCallback keeps the function the same: a new one on each drawing would make the focus effect
  // run again each time.
  useFocusEffect(useCallback(() => refreshNews(), []));
  if (!hasNews) return null;
  return (
    <View>
      <SectionLabel>Constellations</SectionLabel>
      {news.slice(0, SHOWN).map((item) => (
        <NewsRow key={item.nebula.id} item={item} now={now} />
      ))}
    </View>
  );
}

function NewsRow({ item: { constellation, nebula, last }, now }: { item: NewsItem; now: number }) {
  const { c } = useTheme();
  const { mentionCount, unreadCount } = nebula;
  const isMention = mentionCount > 0;
  // The width needed grows with the text: at a font scale of 1.5 it's 290 × 1.5 = 435, so a window
  // 400 wide leaves the constellation's name out. Its empty Text still fills the space and keeps
  // the age at the far edge.
  const { width, fontScale } = useWindowDimensions();
  const place = `#${nebula.name} in ${constellation.name}`;
  // Without a sender, the text stands alone. Without a last message, the row says "New messages"
  // and has no age.
  const sender = last?.sender && firstNameOf(last.sender);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={
        isMention ? `${place}, ${plural(mentionCount, 'mention')} of you` : `${place}, ${unreadCount} unread`
      }
      accessibilityHint="Opens this nebula in Constellations"
      android_ripple={{ color: c.line }}
      onPress={() => openPlace({ constellationId: constellation.id, nebulaId: nebula.id })}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface }]}
    >
      <View>
        <ConstellationIcon c={constellation} size={48} radius={16} />
        <View style={[styles.mark, { borderColor: c.bg }]}>
          <Text size={12} weight="bold" allowFontScaling={false} style={styles.hash}>
            #
          </Text>
        </View>
      </View>
      <View style={styles.lines}>
        <View style={styles.line}>
          <Text weight="bold" numberOfLines={1} style={styles.name}>
            #{nebula.name}
          </Text>
          <Text size={13} tone="muted" numberOfLines={1} style={styles.constellation}>
            {width >= ROOMY * fontScale && `· ${constellation.name}`}
          </Text>
          {last && (
            <Text size={13} tone="muted">
              {shortAge(last.at, now)}
            </Text>
          )}
        </View>
        <View style={styles.line}>
          <Text size={15} tone="muted" numberOfLines={1} style={styles.text}>
            {last ? `${sender ? `${sender}: ` : ''}${last.text}` : 'New messages'}
          </Text>
          <View style={[styles.count, { backgroundColor: isMention ? N.violet : c.accent }]}>
            <Text size={12} weight="bold" style={{ color: isMention ? N.violetInk : c.accentInk }}>
              {isMention ? `@${shortCount(mentionCount, 9)}` : shortCount(unreadCount)}
            </Text>
          </View>
        </View>
      </View>
    </Pressable>
  );
}

/**
 * An icon of 48 and a gap of 18 make 66, the same as the 54 and 12 in a chat's row, so those
 * numbers depend on each other. The count is a circle for one digit, as its radius is half its
 * least size, and widens into a pill for more.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 60,
    paddingHorizontal: 16,
    paddingVertical: 6,
    flexDirection: 'row',
    alignItems: 'center',
    // Their names begin where those of the chats do, whose photos are larger.
    gap: 18,
  },
  mark: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: N.bg,
  },
  hash: { color: N.amber, lineHeight: 16 },
  lines: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1 },
  // The nebula's name comes first where there isn't room for both.
  constellation: { flex: 1 },
  text: { flex: 1 },
  count: {
    minWidth: 22,
    minHeight: 22,
    paddingHorizontal: 6,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
