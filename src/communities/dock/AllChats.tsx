/*
 * Lists my chats with a search field and four filters, and opens a pressed one as a mini chat. The
 * conversations in the store are turned into one list by `dockChats`, which feeds the unread count
 * and the still check, and `findChats` then narrows it by filter and search for the rows. Search
 * and filter are state of this component, so they start afresh whenever it is mounted again.
 * Opening a chat, picking someone new and closing all go through the shared dock store.
 */
import { LegendList } from '@legendapp/list/react-native';
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { chosenButton } from '@/platform/buttons';
import { tapsWithKeyboard } from '@/platform/lists';
import { useNow } from '@/ui/clocks';
import { Button, IconButton, SearchBox, Text } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { flyHome } from '@/ui/flight/flight';
import { NothingListed } from '@/ui/NothingListed';
import { OpenQuivelGlyph } from '@/ui/night/glyphs';
import { pressedIf, useSettled } from '@/ui/Settled';
import { Skeleton } from '@/ui/Skeleton';
import { useTheme } from '@/ui/theme';
import { ChatLine } from './ChatLine';
import { closeDock, openMini, useDock } from './dock';
import { dockChats, type Filter, findChats, isLoud } from './dockChats';

/** Every chat of mine, to be searched and opened over the night side. */
export function AllChats({ popover }: { popover?: boolean }) {
  const conversations = useStore((s) => s.conversations);
  const isLoaded = useStore((s) => s.synced.conversations);
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<Filter>('all');
  const all = dockChats(conversations);
  const unread = all.filter(isLoud).length;
  // As of the heads: whoever writes rises to the top.
  const isStill = useSettled(all.map(keyOf).join(), true);
  // The count joins the label only above zero: three loud chats give "Unread · 3", none gives
  // plain "Unread". The keys are what `findChats` is asked with.
  const filters: [Filter, string][] = [
    ['all', 'All'],
    ['unread', unread > 0 ? `Unread · ${unread}` : 'Unread'],
    ['dms', 'DMs'],
    ['groups', 'Groups'],
  ];
  // An empty list has three causes, tested in this order. The unread filter without a search,
  // while chats exist, means all is read. No chats at all before the conversations have synced
  // means they are still on their way, so a skeleton stands there instead of a false "No chats
  // here." Anything else is a search or filter without a match, or truly no chats. The minute
  // clock goes in as `extraData`, so the times in the rows are drawn anew even when the chats stay
  // the same.
  return (
    <View style={styles.fill}>
      <View style={styles.head}>
        <Text
          display
          size={popover ? 18 : 22}
          numberOfLines={1}
          maxFontSizeMultiplier={1.2}
          accessibilityRole="header"
          style={styles.title}
        >
          All chats
        </Text>
        <OpenQuivel />
        <IconButton
          name="plus"
          label="New message"
          box={44}
          onPress={() => useDock.setState({ picking: true, dm: null })}
        />
      </View>
      <View style={styles.search}>
        <SearchBox value={search} onChangeText={setSearch} placeholder="Search chats" />
      </View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.strip}
        contentContainerStyle={styles.filters}
      >
        {filters.map(([key, label]) => (
          <FilterChip key={key} label={label} on={key === filter} onPress={() => setFilter(key)} />
        ))}
      </ScrollView>
      <LegendList
        data={findChats(all, filter, search)}
        keyExtractor={keyOf}
        renderItem={renderChat}
        extraData={useNow(60_000)}
        estimatedItemSize={66}
        recycleItems={false}
        ListEmptyComponent={
          filter === 'unread' && !search.trim() && all.length > 0 ? (
            <EmptyScene
              night
              small
              kind="caughtUp"
              title="You’re all caught up"
              text="Every message is read. Nothing is waiting for you."
            >
              <Button compact kind="secondary" label="Back to all chats" onPress={() => setFilter('all')} />
            </EmptyScene>
          ) : all.length === 0 && !isLoaded ? (
            <Skeleton kind="chats" />
          ) : (
            <NothingListed text={search ? 'No chats match.' : 'No chats here.'} />
          )
        }
        {...tapsWithKeyboard}
        contentContainerStyle={pressedIf(isStill)}
        style={styles.fill}
      />
    </View>
  );
}

/**
 * Serves both the list's keys and the joined ids that `useSettled` watches, so a new order or a
 * new chat changes that string, while a new message in the topmost chat doesn't.
 */
const keyOf = ({ id }: Conversation) => id;

/**
 * Kept outside the component so that it is the same function on each render. `now` therefore has
 * to come through `extraData`, and `openMini` is handed on as it is: a new closure here would
 * defeat the memo of `ChatLine`.
 */
const renderChat = ({ item, extraData: now }: { item: Conversation; extraData: number }) => (
  <ChatLine chat={item} now={now} onPress={openMini} />
);

/**
 * The way from the dock back to the chats proper. The dock is closed before the flight begins, so
 * it isn't left open over the night side.
 */
function OpenQuivel() {
  const { c } = useTheme();
  const open = () => {
    closeDock();
    flyHome();
  };
  return (
    <Pressable
      accessibilityRole="button"
      onPress={open}
      hitSlop={4}
      style={({ pressed }) => [styles.open, { backgroundColor: c.surface2 }, pressed && styles.pressed]}
    >
      <OpenQuivelGlyph />
      <Text size={14} weight="bold" maxFontSizeMultiplier={1.2}>
        Open Quivel
      </Text>
    </Pressable>
  );
}

type FilterProps = { label: string; on: boolean; onPress: () => void };

/**
 * Chosen and unchosen chips both keep a border of width 1 and differ in its colour and the fill,
 * so the height doesn't jump. With the 5 added above and below by `hitSlop`, a chip 34 high can be
 * touched over 44.
 */
function FilterChip({ label, on, onPress }: FilterProps) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      {...chosenButton(on)}
      hitSlop={{ top: 5, bottom: 5 }}
      onPress={onPress}
      style={[
        styles.chip,
        on ? { backgroundColor: c.accent, borderColor: c.accent } : { borderColor: c.fieldLine },
      ]}
    >
      <Text size={14} weight={on ? 'bold' : 'medium'} tone={on ? 'accentInk' : 'ink'}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * `strip` must neither grow nor shrink: a ScrollView grows by default and would share the free
 * height with the list below. `minHeight: 0` in `fill` lets the list become smaller than its
 * content and scroll, where the platform would otherwise keep it as tall as its rows.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingLeft: 16, paddingRight: 8 },
  title: { flex: 1, minWidth: 0 },
  open: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: 13,
    borderRadius: 18,
  },
  pressed: { opacity: 0.75 },
  search: { paddingHorizontal: 16, paddingTop: 6 },
  strip: { flexGrow: 0, flexShrink: 0 },
  filters: { gap: 8, paddingHorizontal: 16, paddingVertical: 10 },
  chip: {
    minHeight: 34,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 17,
    justifyContent: 'center',
  },
});
