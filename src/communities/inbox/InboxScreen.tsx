/*
 * Shows the inbox under a title and a row of filter chips. The screen holds the chosen tab and
 * loads its items once through `useInbox`, then hands them to the header and the list. Unread
 * counts come from the community store instead, so the chips and "Mark all read" don't depend on
 * which items are loaded.
 */
import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { InboxItem } from '@/core/constellationRecords';
import { startCommunity, useCommunity } from '@/core/stores/inbox';
import { INBOX_TABS, type InboxTab } from '@/rules/inbox';
import { EmptyScene } from '@/ui/EmptyScene';
import { Loading } from '@/ui/Loading';
import { useColumn } from '@/ui/layout';
import { NotLoaded } from '@/ui/NotLoaded';
import { Chip, ChipRow } from '@/ui/night/Chip';
import { NightButton } from '@/ui/night/NightButton';
import { pressedIf, useSettled } from '@/ui/Settled';
import { TabTitle } from '@/ui/TabTitle';
import { useHeldPlace } from '@/ui/useHeldPlace';
import { NightScreen } from '../NightScreen';
import { VoiceBarRoom } from '../voice/VoiceBar';
import { InboxCard } from './InboxCard';
import { markAllRead, useInbox } from './inbox';

/**
 * Also used to build the string that tells whether the list has changed, so keys must be unique
 * and stay the same for an item.
 */
const keyOf = ({ key }: InboxItem) => key;
/**
 * Defined outside the component, so the list gets the same function in each render.
 */
const renderItem = ({ item }: { item: InboxItem }) => <InboxCard item={item} />;

/**
 * The screen and the list both call this, so that their widths and side padding come from the same
 * numbers.
 */
const useInboxColumn = () => useColumn(720, 18);

/** What is addressed to me, from all my constellations. */
export function InboxScreen() {
  const { top } = useSafeAreaInsets();
  const { column } = useInboxColumn();
  const [tab, setTab] = useState<InboxTab>('all');
  const inbox = useInbox(tab);
  useEffect(startCommunity, []);
  return (
    <NightScreen tab="mentions">
      <View style={[column, styles.parts, { paddingTop: top + 16 }]}>
        <Head items={inbox.items} />
        <Tabs open={tab} onOpen={setTab} />
        <Items tab={tab} inbox={inbox} />
      </View>
    </NightScreen>
  );
}

/**
 * `items` is undefined until the tab has loaded, and then an empty array is passed on. The button
 * depends on the unread count over all tabs, while `markAllRead` is given only the open tab's
 * items.
 */
function Head({ items = [] }: { items?: InboxItem[] }) {
  const unread = useCommunity((s) => s.inbox?.all ?? 0);
  return (
    <TabTitle
      title="Inbox"
      right={
        <NightButton
          kind="quiet"
          label="Mark all read"
          disabled={unread === 0}
          onPress={() => markAllRead(items)}
        />
      }
    />
  );
}

function Tabs({ open, onOpen }: { open: InboxTab; onOpen: (tab: InboxTab) => void }) {
  // A count of 0, or no inbox yet, gives the bare name: "Replies 3" but just "Replies".
  const counts = useCommunity((s) => s.inbox);
  return (
    <ChipRow>
      {INBOX_TABS.map(({ id, name }) => (
        <Chip
          key={id}
          label={counts?.[id] ? `${name} ${counts[id]}` : name}
          on={id === open}
          onPress={() => onOpen(id)}
        />
      ))}
    </ChipRow>
  );
}

function Items({ tab, inbox }: { tab: InboxTab; inbox: ReturnType<typeof useInbox> }) {
  // `of` is the list's key, so a change of it mounts a new list and drops the old scroll position.
  const { items, of, isBehind, problem, more, tryAgain } = inbox;
  const { list, rows } = useInboxColumn();
  const ref = useRef<LegendListRef>(null);
  const place = useHeldPlace(ref);
  // A card that comes in pushes the others: "Let in" would be pressed for somebody else.
  const isStill = useSettled(items?.map(keyOf).join() ?? '', true);
  // A problem comes first, so it replaces even items that are already there.
  if (problem !== undefined) return <NotLoaded text={problem} onTryAgain={tryAgain} />;
  if (!items) return <Loading />;
  // An empty list isn't yet proof of an empty inbox: while `isBehind` holds, it shows loading and
  // not the "caught up" scene. Until the keys have settled, `pressedIf` styles the content
  // according to `isStill`.
  return (
    <LegendList
      ref={ref}
      // Another tab begins at the top.
      key={of}
      data={items}
      keyExtractor={keyOf}
      renderItem={renderItem}
      maintainVisibleContentPosition={place}
      estimatedItemSize={150}
      recycleItems={false}
      onEndReached={more}
      onEndReachedThreshold={0.5}
      ListEmptyComponent={isBehind ? <Loading /> : <Nothing tab={tab} />}
      ListFooterComponent={VoiceBarRoom}
      contentContainerStyle={[pressedIf(isStill), rows, styles.end]}
      style={list}
    />
  );
}

function Nothing({ tab }: { tab: InboxTab }) {
  // Lower case because it stands in mid-sentence, as in "No mentions right now". The "all" tab has
  // its own title.
  const name = INBOX_TABS.find(({ id }) => id === tab)?.name.toLowerCase();
  return (
    <EmptyScene
      night
      kind="caughtUp"
      title={tab === 'all' ? "You're all caught up" : `No ${name} right now`}
      text="Mentions, replies, events and join requests land here."
    />
  );
}

const styles = StyleSheet.create({
  parts: { gap: 12 },
  end: { paddingBottom: 24 },
});
