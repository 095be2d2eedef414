/*
 * Draws what a query finds as one flat list of labels and results, each passed to the row for its
 * kind. The query is deferred first, then matched against chats, friends, constellations with
 * their loaded details, and settings. Meanwhile details that aren't held yet are fetched into the
 * store, so further nebulas can turn up under an unchanged query. The list, the empty scene and
 * the frozen chats all go by the deferred query and so agree with each other; aria-busy tells when
 * it lags behind the typed one.
 */
import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { useDeferredValue, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSession } from '@/core/session';
import { loadDetail } from '@/core/stores/constellationDetails';
import { useCx } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import { openAddFriend } from '@/navigation';
import { tapsWithKeyboard } from '@/platform/lists';
import { usernameIn } from '@/rules';
import { Button, SectionLabel } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { useFromTop } from '@/ui/useFromTop';
import { useListFoot } from '@/ui/useListFoot';
import { CxResultRow, ResultRow, SettingResultRow } from './ResultRow';
import { entryKey, type SearchEntry, searchEntries } from './searchEntries';
import { PHONE_SETTINGS } from './settingsPlaces';

type Props = {
  query: string;
  /** Called before a result opens. */
  onOpen: () => void;
};

/** People, chats, constellations and settings that the query hits. */
export function SearchResults({ query, onOpen }: Props) {
  // Typing goes first.
  const searched = useDeferredValue(query);
  const entries = useFound(searched);
  useNebulas();
  const list = useRef<LegendListRef>(null);
  useFromTop(list, searched);
  const foot = useListFoot(96);
  return (
    <View role="toolbar" aria-label="Found" aria-busy={searched !== query} style={styles.list}>
      <LegendList
        ref={list}
        data={entries}
        extraData={onOpen}
        keyExtractor={entryKey}
        renderItem={renderEntry}
        estimatedItemSize={66}
        recycleItems={false}
        ListEmptyComponent={<NobodyFound query={searched} />}
        contentContainerStyle={{ paddingBottom: foot }}
        style={styles.list}
        {...tapsWithKeyboard}
      />
    </View>
  );
}

/**
 * Stands outside the component so that it stays the same function between drawings. That is why
 * onOpen reaches it through the list's extraData and not through a closure.
 */
function renderEntry({ item, extraData: onOpen }: { item: SearchEntry; extraData: () => void }) {
  switch (item.kind) {
    case 'label':
      return <SectionLabel>{item.text}</SectionLabel>;
    case 'chat':
      return <ResultRow result={item.match} onOpen={onOpen} />;
    case 'cx':
      return <CxResultRow card={item.card} nebula={item.nebula} onOpen={onOpen} />;
    case 'setting':
      return <SettingResultRow place={item.place} onOpen={onOpen} />;
  }
}

function useFound(query: string) {
  const conversations = useChatsAsOf(query);
  const friends = useStore((s) => s.friends.friends);
  const cards = useCx((s) => s.cards);
  const details = useCx((s) => s.details);
  const chats = Object.values(conversations);
  return searchEntries(query, { chats, friends, cards, details, places: PHONE_SETTINGS });
}

/**
 * The chats as they stood when that was typed: those written in last come first, and a message would move what somebody
 * is about to press.
 */
function useChatsAsOf(query: string) {
  const now = useStore((s) => s.conversations);
  // A chat that is added or removed changes the count and gets a fresh copy even under the same
  // query. One that only got a message doesn't.
  const count = Object.keys(now).length;
  const [then, setThen] = useState({ query, count, chats: now });
  // With "ka" typed and 12 chats held, a new message replaces `now`, but query and count still
  // match and the old order stays. Typing "kay" takes the chats as they are by then.
  if (then.query === query && then.count === count) return then.chats;
  // Setting state while drawing makes React draw this component again before its children. It ends
  // there, as the stored query and count now match.
  setThen({ query, count, chats: now });
  return now;
}

/**
 * Bounds the requests one search can cause: with 30 constellations, the last 10 aren't fetched
 * here.
 */
const SEARCHED_CONSTELLATIONS = 20;

/** Only what is loaded can be found: while the user types, the constellations come one after another. */
function useNebulas() {
  const cards = useCx((s) => s.cards);
  useEffect(() => {
    let isCurrent = true;
    const load = async () => {
      // Awaiting each one keeps a single request under way at a time. Leaving the search stops the
      // loop before the next, but doesn't cancel the one that runs.
      for (const { id } of cards.slice(0, SEARCHED_CONSTELLATIONS)) {
        if (!isCurrent) return;
        // Read from the store at each turn, since details may have arrived from elsewhere during
        // the wait. It also lets a new run, started by changed cards, skip what is already held.
        if (!useCx.getState().details[id]) await loadDetail(id);
      }
    };
    load();
    return () => {
      isCurrent = false;
    };
  }, [cards]);
}

function NobodyFound({ query }: { query: string }) {
  const restricted = useSession((s) => s.user?.restricted);
  // The button needs a name to look up, so it is missing for restricted users and for queries that
  // hold no username.
  const name = restricted ? undefined : usernameIn(query);
  return (
    <EmptyScene
      small
      kind="search"
      title={`No one called “${query}” here`}
      text="Check the spelling, or look them up by their username to send a friend request."
    >
      {name && <Button compact label={`Find @${name}`} icon="search" onPress={() => openAddFriend(name)} />}
    </EmptyScene>
  );
}

const styles = StyleSheet.create({ list: { flex: 1 } });
