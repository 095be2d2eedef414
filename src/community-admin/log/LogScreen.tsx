/*
 * Shows a constellation's moderation log page by page, with chips that filter it by kind, the
 * members now timed out on top, and captions where a day begins. The pages that `useServerPages`
 * holds are flattened, filtered on the device and given to the list, whose rows `Dated` draws. One
 * `nameOf`, built from the members and the people in the loaded entries, serves all rows, so a
 * person is called the same throughout.
 */
import { LegendList } from '@legendapp/list/react-native';
import { type ComponentProps, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { cx } from '@/core/api';
import type { ConstellationDetail, ModerationEntry } from '@/core/constellationRecords';
import { namesApart } from '@/core/format';
import { useServerPages } from '@/core/serverData';
import { cxSay } from '@/core/stores/constellations';
import { scrollsByKeys } from '@/platform/lists';
import { dayLabel, isSameDay } from '@/rules';
import { useToday } from '@/ui/clocks';
import { Loading } from '@/ui/Loading';
import { useColumn } from '@/ui/layout';
import { NothingListed } from '@/ui/NothingListed';
import { NotLoaded } from '@/ui/NotLoaded';
import { Caps } from '@/ui/night/Caps';
import { Chip, ChipRow } from '@/ui/night/Chip';
import { NightButton } from '@/ui/night/NightButton';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { EntryRow } from './EntryRow';
import { type ModerationKind, moderationKind } from './entries';
import { TimedOut } from './TimedOut';

const TITLE = 'Moderation log';

/**
 * Entries of the kind `other`, such as a change of who can join, have no chip of their own and
 * show under All alone.
 */
const FILTERS: { id: ModerationKind | 'all'; name: string }[] = [
  { id: 'all', name: 'All' },
  { id: 'messages', name: 'Messages' },
  { id: 'members', name: 'Members' },
  { id: 'roles', name: 'Roles' },
];

/** What moderators, the owner and Quivel itself did. */
export const LogScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title={TITLE}>
    {(c) => (
      <SettingsScreen title={TITLE} scroll={false}>
        <Log key={c.id} c={c} />
      </SettingsScreen>
    )}
  </SettingsOf>
);

/**
 * Binds the constellation and leaves a function of the cursor, which is what `useServerPages` is
 * given.
 */
const ask = (cid: string) => (before?: string) => cx.moderation(cid, before);
/**
 * Where a page ends: the time of its last entry, or undefined for an empty page.
 */
const endOf = ({ entries }: { entries: ModerationEntry[] }) => entries.at(-1)?.createdAt;

/**
 * Keyed by the constellation's id above, so another constellation starts with the first filter
 * again.
 */
function Log({ c }: { c: ConstellationDetail }) {
  const { bottom } = useSafeAreaInsets();
  const { column, list, rows } = useColumn(640, 16);
  const [filter, setFilter] = useState(FILTERS[0]?.id);
  const { pages, problem, reload, more, loadingMore } = useServerPages(
    ['moderation log', c.id],
    ask(c.id),
    endOf,
  );
  // Stays undefined until pages have come. The empty state needs that: an array without entries
  // means nothing to list, undefined means loading or failed. Older entries that match a filter
  // appear once "Show older" has brought them.
  const entries = pages
    ?.flatMap((page) => page.entries)
    .filter((entry) => filter === 'all' || moderationKind(entry) === filter);

  // A null actor or target becomes `[]` and so drops out. This reads the pages and not `entries`,
  // so that names don't change with the filter.
  const people = (pages ?? []).flatMap((page) =>
    page.entries.flatMap(({ actor, target }) => [actor, target].flatMap((person) => person ?? [])),
  );
  // Whoever was kicked or has left is no longer among the members, yet still has to be named, so
  // both groups go in. The same person may be in here many times.
  const nameOf = namesApart([...c.members.map(({ user }) => user), ...people]);

  // A refusal comes back as a value, so its message is shown from here; `problem` is shown in the
  // list's place when no page has come.
  async function showOlder() {
    const refusal = await more();
    if (refusal) cxSay(refusal.message);
  }

  // `above` is the neighbour in the filtered list, so the captions fit what is on view. A row thus
  // depends on more than its own item, and `extraData` has rows drawn again when the entries
  // around them change.
  return (
    <View style={[column, styles.parts]}>
      <ChipRow inset={16}>
        {FILTERS.map(({ id, name }) => (
          <Chip key={id} label={name} on={id === filter} onPress={() => setFilter(id)} />
        ))}
      </ChipRow>
      <LegendList
        dataKey={filter}
        data={entries ?? []}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => <Dated entry={item} above={entries?.[index - 1]} nameOf={nameOf} />}
        extraData={entries}
        estimatedItemSize={54}
        recycleItems={false}
        ListHeaderComponent={<TimedOut c={c} />}
        ListEmptyComponent={
          entries ? (
            <NothingListed text="Nothing here yet." />
          ) : problem ? (
            <NotLoaded text={problem.message} onTryAgain={reload} />
          ) : (
            <Loading />
          )
        }
        ListFooterComponent={
          pages?.at(-1)?.hasMore ? (
            <View style={styles.older}>
              <NightButton kind="outline" label="Show older" busy={loadingMore} onPress={showOlder} />
            </View>
          ) : undefined
        }
        contentContainerStyle={{ ...rows, paddingBottom: bottom + 40 }}
        style={list}
        {...scrollsByKeys}
      />
    </View>
  );
}

type DatedProps = ComponentProps<typeof EntryRow> & { above?: ModerationEntry };

/** An entry, below its day where that begins. */
function Dated({ entry, above, nameOf }: DatedProps) {
  const today = useToday();
  // The first row has nothing above it and so gets a caption; later ones get theirs where the day
  // differs. With two entries from Monday and then one from Sunday, captions stand over the first
  // and the third.
  return (
    <>
      {!(above && isSameDay(above.createdAt, entry.createdAt)) && (
        <Caps style={styles.day}>{dayLabel(entry.createdAt, today)}</Caps>
      )}
      <EntryRow entry={entry} nameOf={nameOf} />
    </>
  );
}

const styles = StyleSheet.create({
  parts: { gap: 8 },
  day: { paddingTop: 14, paddingBottom: 4 },
  older: { width: '100%', paddingTop: 12 },
});
