import { LegendList } from '@legendapp/list/react-native';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { InboxItem } from '@/core/constellationRecords';
import { startCommunity, useCommunity } from '@/core/stores/community';
import { INBOX_TABS } from '@/rules/inbox';
import { EmptyScene } from '@/ui/EmptyScene';
import { Loading } from '@/ui/Loading';
import { useColumn } from '@/ui/layout';
import { NotLoaded } from '@/ui/NotLoaded';
import { Chip, ChipRow } from '@/ui/night/Chip';
import { NightButton } from '@/ui/night/NightButton';
import { TabTitle } from '@/ui/TabTitle';
import { NightScreen } from '../NightScreen';
import { VoiceBarRoom } from '../voice/VoiceBar';
import { InboxCard } from './InboxCard';
import { leaveInbox, loadInbox, loadMoreInbox, markAllRead, showInboxTab, useInbox } from './inbox';

const keyOf = ({ key }: InboxItem) => key;
const renderItem = ({ item }: { item: InboxItem }) => <InboxCard item={item} />;

const COLUMN = [720, 18] as const;

/** What is addressed to me, from all my constellations. */
export function InboxScreen() {
  const { top } = useSafeAreaInsets();
  const { column } = useColumn(...COLUMN);
  const tick = useCommunity((s) => s.inboxTick);
  useEffect(() => {
    startCommunity();
    return leaveInbox;
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: fresh counts mean that something is new
  useEffect(() => {
    loadInbox();
  }, [tick]);
  return (
    <NightScreen tab="mentions">
      <View style={[column, styles.parts, { paddingTop: top + 16 }]}>
        <Head />
        <Tabs />
        <Items />
      </View>
    </NightScreen>
  );
}

function Head() {
  const unread = useCommunity((s) => s.inbox?.all ?? 0);
  return (
    <TabTitle
      title="Inbox"
      right={<NightButton kind="quiet" label="Mark all read" disabled={unread === 0} onPress={markAllRead} />}
    />
  );
}

function Tabs() {
  const open = useInbox((s) => s.tab);
  const counts = useCommunity((s) => s.inbox);
  return (
    <ChipRow>
      {INBOX_TABS.map(({ id, name }) => (
        <Chip
          key={id}
          label={counts?.[id] ? `${name} ${counts[id]}` : name}
          on={id === open}
          onPress={() => showInboxTab(id)}
        />
      ))}
    </ChipRow>
  );
}

function Items() {
  const { tab, loaded, items, problem } = useInbox();
  const { list, rows } = useColumn(...COLUMN);
  if (problem !== null) return <NotLoaded text={problem} onTryAgain={loadInbox} />;
  if (loaded === null) return <Loading />;
  return (
    <LegendList
      // Another tab begins at the top.
      key={loaded}
      data={items}
      keyExtractor={keyOf}
      renderItem={renderItem}
      estimatedItemSize={150}
      recycleItems={false}
      onEndReached={loadMoreInbox}
      onEndReachedThreshold={0.5}
      ListEmptyComponent={loaded === tab ? <Nothing /> : <Loading />}
      ListFooterComponent={VoiceBarRoom}
      contentContainerStyle={{ ...rows, paddingBottom: 24 }}
      style={list}
    />
  );
}

function Nothing() {
  const tab = useInbox((s) => s.tab);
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
});
