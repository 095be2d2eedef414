/*
 * Draws the friends tab: a title, filter tabs and a search box above one list of headings, friends
 * and other people. The tab owns the filter and the search text but hands the list deferred
 * copies, so the list may lag a moment behind what the controls show. The list takes its people
 * from the store, sorts the friends, and has `friendEntries` make rows out of them, the filter,
 * the search and a test of who is online. The order of those rows then decides when they take
 * presses.
 */
import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { useDeferredValue, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { useWorkedOut } from '@/core/stores/useWorkedOut';
import { openAddFriend } from '@/navigation';
import { tapsWithKeyboard } from '@/platform/lists';
import { byName } from '@/rules';
import { IconButton, SearchBox, SectionLabel, Text } from '@/ui/controls';
import { pressedIf, useSettled } from '@/ui/Settled';
import { TabTitle } from '@/ui/TabTitle';
import { useTheme } from '@/ui/theme';
import { useFromTop } from '@/ui/useFromTop';
import { useHeldPlace } from '@/ui/useHeldPlace';
import { useListFoot } from '@/ui/useListFoot';
import { useWhileSeen } from '@/ui/useWhileSeen';
import { type Entry, entryKey, type Filter, friendEntries } from './list/entries';
import { FilterTabs } from './list/FilterTabs';
import { FriendRow } from './list/FriendRow';
import { NoFriends } from './list/NoFriends';
import { OtherRow } from './list/OtherRow';

/** Friends and who of them is there, friend requests, and whom I have blocked. */
export function FriendsTab() {
  const { c } = useTheme();
  const { top } = useSafeAreaInsets();
  const [filter, setFilter] = useState<Filter>('online');
  const [search, setSearch] = useState('');
  return (
    <View style={[styles.fill, { backgroundColor: c.bg, paddingTop: top }]}>
      <View style={styles.top}>
        <Title />
        <FilterTabs filter={filter} onSelect={setFilter} />
        <SearchBox value={search} onChangeText={setSearch} placeholder="Search friends" />
      </View>
      {/* Typing and the chosen filter go first. */}
      <FriendList filter={useDeferredValue(filter)} search={useDeferredValue(search)} />
    </View>
  );
}

function Title() {
  const { c } = useTheme();
  // Anything but true, also having no user, leaves the button for adding friends. A restricted
  // account gets a label there that can't be pressed.
  const restricted = useSession((s) => s.user?.restricted === true);
  return (
    <TabTitle
      title="Friends"
      right={
        restricted ? (
          <Text size={13} weight="medium" tone="muted" style={[styles.chip, { backgroundColor: c.surface }]}>
            Managed by your family
          </Text>
        ) : (
          <IconButton
            name="addPerson"
            label="Add friend"
            size={24}
            color={c.ink}
            onPress={() => openAddFriend()}
            style={styles.add}
          />
        )
      }
    />
  );
}

type ListProps = { filter: Filter; search: string };

function FriendList({ filter, search }: ListProps) {
  const lists = useStore((s) => s.friends);
  const friends = byName(lists.friends);
  const isOnline = useIsOnline();
  // `friends` stands after the spread, so the sorted ones replace those of the store while the
  // other lists go in as they are.
  const [entries, onLayout] = useWhileSeen(
    friendEntries({ ...lists, friends }, { filter, search, isOnline }),
  );
  const list = useRef<LegendListRef>(null);
  const foot = useListFoot(24);
  // The key holds both, so choosing another tab changes it as much as typing does.
  useFromTop(list, `${filter} ${search}`);
  // Somebody comes or goes, and another friend stands under the finger that was about to call.
  const isStill = useSettled(entries.map(entryKey).join(), true);
  return (
    <View onLayout={onLayout} style={styles.fill}>
      <LegendList
        ref={list}
        data={entries}
        keyExtractor={entryKey}
        renderItem={renderEntry}
        maintainVisibleContentPosition={useHeldPlace(list)}
        estimatedItemSize={68}
        recycleItems={false}
        ListEmptyComponent={<NoFriends filter={filter} search={search} />}
        contentContainerStyle={[pressedIf(isStill), { paddingBottom: foot }]}
        style={styles.fill}
        {...tapsWithKeyboard}
      />
    </View>
  );
}

/** Of all that is told of who is there, the list is drawn again only for those who come or go. */
function useIsOnline() {
  const friends = useStore((s) => s.friends.friends);
  // Works out one string of ids, such as `a,b`, which stays equal while somebody merely goes from
  // one status to another that isn't offline. The presence map wins over the presence in the
  // friend's own record, and a friend with neither counts as offline.
  const online = useWorkedOut('presence', (presence) =>
    friends
      .filter((friend) => ((presence[friend.id] ?? friend.presence)?.status ?? 'offline') !== 'offline')
      .map(({ id }) => id)
      .join(),
  );
  // Undoes the join, so an id must not hold a comma. With nobody online, splitting the empty
  // string gives a set of one empty id, which matches no friend with a real one.
  const ids = new Set(online.split(','));
  return (userId: string) => ids.has(userId);
}

/**
 * Stands outside the component, so the list gets the same function at each render. Headings and
 * friends are dealt with first, and the kinds that remain go to `OtherRow`, which is told which
 * one it is.
 */
function renderEntry({ item }: { item: Entry }) {
  if (item.kind === 'heading') return <SectionLabel>{`${item.name} · ${item.count}`}</SectionLabel>;
  if (item.kind === 'friend') return <FriendRow friend={item.user} />;
  return <OtherRow kind={item.kind} user={item.user} />;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  top: { gap: 12, paddingHorizontal: 16, paddingTop: 12, paddingBottom: 8 },
  // Above the last button of each row.
  add: { marginRight: -8 },
  chip: { flexShrink: 1, paddingHorizontal: 12, paddingVertical: 6, borderRadius: 16, overflow: 'hidden' },
});
