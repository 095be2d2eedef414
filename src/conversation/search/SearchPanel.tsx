/*
 * Draws a panel with a search box and, below it, the messages of one chat that match. What is
 * typed goes through `useMessageSearch`, and its answer feeds both the notice above the list and
 * the list of hits. Each hit cuts its own excerpt out of the message, sets off the match in bold,
 * and hands the message's id to `onPick` when pressed. Rows are marked with the query that the
 * search reports along with its results, not with the text in the box, which changes at every key.
 */
import { LegendList } from '@legendapp/list/react-native';
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { nameOrYou } from '@/messages/names';
import { searchKeys } from '@/platform/fields';
import { dragHidesKeyboard, tapsWithKeyboard } from '@/platform/lists';
import { clockTime, dayLabel, startedGame, unturned } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { useAfter, useToday } from '@/ui/clocks';
import { Button, IconButton, SearchBox, Spinner, Text } from '@/ui/controls';
import { useCovered } from '@/ui/layers';
import { SKELETON_DELAY_MS } from '@/ui/Skeleton';
import { useTheme } from '@/ui/theme';
import { useBack } from '@/ui/useBack';
import { excerptOf } from './excerpt';
import { useMessageSearch } from './useMessageSearch';

/**
 * Picking a hit only reports its id: the panel doesn't close itself, so whoever shows it decides
 * what happens next.
 */
type Props = {
  chatId: string;
  onPick: (messageId: string) => void;
  onClose: () => void;
};

/** Lies over a chat and searches its messages. */
export function SearchPanel({ chatId, onPick, onClose }: Props) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  const [text, setText] = useState('');
  const search = useMessageSearch(chatId, text);
  // Before there are results the list gets an empty array and the query is an empty string. `more`
  // is missing when there's nothing further to load, and then the button under the list is left
  // out.
  const { results = [], of: query = '', more } = search;
  // Read on a line of its own: to the right of the `&&` below, this hook would be skipped whenever
  // the screen isn't focused, and hooks have to run in the same order on every render.
  const isCovered = useCovered();
  const isInFront = useIsFocused() && !isCovered;
  useBack(onClose, isInFront);

  // Goes to the rows as `extraData`, since `renderHit` stands outside the component and can't see
  // these two values itself.
  const shared: Shared = { query, onPick };
  return (
    <View
      {...searchKeys}
      role="dialog"
      accessibilityLabel="Search this chat"
      style={[styles.fill, { backgroundColor: c.bg, paddingTop: insets.top }]}
    >
      <View style={[styles.bar, { borderColor: c.line }]}>
        <IconButton name="back" label="Close search" size={24} color={c.ink} onPress={onClose} />
        <View style={styles.fill}>
          <SearchBox autoFocus value={text} onChangeText={setText} placeholder="Search this chat" />
        </View>
      </View>
      <View
        role="toolbar"
        aria-label="Found"
        aria-busy={search.isBehind && !search.problem}
        style={styles.fill}
      >
        <State search={search} />
        <LegendList
          // Other hits begin at the top.
          key={query}
          data={results}
          extraData={shared}
          keyExtractor={keyOf}
          renderItem={renderHit}
          estimatedItemSize={88}
          recycleItems={false}
          ListFooterComponent={
            more && (
              <View style={styles.more}>
                <Button
                  compact
                  kind="secondary"
                  label="Show more"
                  busy={search.isLoadingMore}
                  onPress={more}
                />
              </View>
            )
          }
          contentContainerStyle={{ paddingBottom: insets.bottom + 16 }}
          style={styles.fill}
          {...tapsWithKeyboard}
          {...dragHidesKeyboard}
        />
      </View>
    </View>
  );
}

/**
 * Chooses between a spinner, nothing and a notice. No results at all gives the hint about 2
 * letters, an empty list gives “No messages with …”, and hits without a problem give nothing. A
 * failure goes before all of these but the spinner, so it can also stand above hits that are still
 * listed.
 */
function State({ search }: { search: ReturnType<typeof useMessageSearch> }) {
  const { isSearching, problem, tryAgain, results, of: query } = search;
  if (isSearching) return <Searching />;
  // Compared with undefined, so that an empty `problem` still counts as a failure; it then gets
  // the general sentence below.
  const hasFailed = problem !== undefined;
  if (results?.length && !hasFailed) return null;
  const none = results
    ? `No messages with “${query}”.`
    : 'Type at least 2 letters to search the messages in this chat.';
  return (
    <View accessibilityLiveRegion="polite" style={styles.state}>
      <Text tone={hasFailed ? 'danger' : 'muted'} numberOfLines={4} style={styles.centred}>
        {hasFailed ? problem || "Couldn't search right now." : none}
      </Text>
      {hasFailed && <Button compact kind="secondary" label="Try again" onPress={tryAgain} />}
    </View>
  );
}

/** Lies over the last hits, which don't move for the moment that the next ones take. */
function Searching() {
  const { c } = useTheme();
  // This component is mounted only while a search runs, so the delay counts from the start of that
  // search, and an answer that comes sooner shows no spinner.
  const isSlow = useAfter(SKELETON_DELAY_MS);
  return (
    isSlow && (
      <View role="progressbar" aria-label="Searching" style={styles.searching}>
        <View style={[styles.plate, { backgroundColor: c.bg, borderColor: c.line }]}>
          <Spinner />
        </View>
      </View>
    )
  );
}

type Shared = { query: string; onPick: (messageId: string) => void };

/**
 * The message's id, not its position, so that a row stays with its message when the list changes.
 */
const keyOf = ({ id }: Message) => id;

const renderHit = ({ item, extraData }: { item: Message; extraData: Shared }) => (
  <Hit message={item} {...extraData} />
);

function Hit({ message, query, onPick }: Shared & { message: Message }) {
  const { c } = useTheme();
  const { id, senderId, createdAt } = message;
  // The same cleaned text goes into the spoken label and the excerpt, so the match is looked for
  // in what is shown, not in the raw body.
  const body = startedGame(message.body) ?? unturned(message.body);
  const meId = useSession((s) => s.user?.id);
  const sender = useStore((s) => s.people[senderId]);
  // The sender may not be in the store. The name is then asked for with an empty map, and a blank
  // as wide as the avatar keeps the texts in line.
  const name = nameOrYou(sender ? { [senderId]: sender } : {}, senderId, meId);
  const day = dayLabel(createdAt, useToday());
  const time = clockTime(createdAt);
  // With “Shall we MEET there?” and the query “meet”, `match` is “MEET”, in the message's own
  // capitals. If the query isn't in the body, `match` is empty, nothing is bold, and `before`
  // holds the start of the message.
  const { before, match, after } = excerptOf(body, query);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${name}, ${day} ${time}: ${body}. Jump to message`}
      onPress={() => onPick(id)}
      android_ripple={{ color: c.line }}
      style={({ pressed }) => [styles.hit, pressed && { backgroundColor: c.surface }]}
    >
      {sender ? <Avatar user={sender} size={40} /> : <View style={styles.noFace} />}
      <View style={styles.fill}>
        <View style={styles.names}>
          <Text weight="bold" size={15} numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text tone="muted" size={12}>
            {day} · {time}
          </Text>
        </View>
        <Text size={15} tone="ink2" numberOfLines={3}>
          {before}
          {match !== '' && (
            <Text size={15} weight="bold" style={{ backgroundColor: c.accentSoft }}>
              {match}
            </Text>
          )}
          {after}
        </Text>
      </View>
    </Pressable>
  );
}

/**
 * `searching` floats over the list and lets touches through, so the hits under the spinner can
 * still be pressed. The width of `noFace` has to equal the avatar's size of 40.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0 },
  bar: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingRight: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  state: { alignItems: 'center', gap: 12, padding: 24 },
  searching: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: 16,
    zIndex: 1,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  plate: { padding: 8, borderRadius: 24, borderWidth: StyleSheet.hairlineWidth },
  centred: { textAlign: 'center', maxWidth: '100%' },
  more: { alignItems: 'center', padding: 12 },
  hit: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  noFace: { width: 40 },
  // A long date goes below the name rather than cut it.
  names: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  name: { flexShrink: 1 },
});
