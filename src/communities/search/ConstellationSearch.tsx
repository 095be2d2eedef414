/*
 * Searches the messages of a constellation by words and filters. The text and the filters are
 * local state of `Search`; on each render `searchFor` makes them into a request or null,
 * `useSearch` answers it with hits, and `rowsOf` puts the hits under a heading for each nebula.
 * Nearing the end of the list asks the same hook for more. A chip opens the picker of its filter
 * or clears the filter, and pressing a hit hands it to `jumpToHit`.
 */
import { LegendList } from '@legendapp/list/react-native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { dragHidesKeyboard, tapsWithKeyboard } from '@/platform/lists';
import { plural } from '@/rules';
import { searchWords } from '@/rules/messageSearch';
import { Text } from '@/ui/controls';
import { useColumn } from '@/ui/layout';
import { NothingListed } from '@/ui/NothingListed';
import { Caps } from '@/ui/night/Caps';
import { Chip, ChipRow } from '@/ui/night/Chip';
import { StarGlyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { SearchBox } from '@/ui/night/NightField';
import { NightHeader } from '@/ui/night/NightHeader';
import { N } from '@/ui/night/palette';
import { InConstellation } from '../InConstellation';
import { NightScreen } from '../NightScreen';
import { FilterPicker } from './FilterPicker';
import { chosenIn, FILTER_NAMES, type FilterName, isFiltered, NO_FILTERS, searchFor } from './filters';
import { HitRow } from './HitRow';
import { jumpToHit } from './jumpToHit';
import { countLine, rowsOf, type SearchRow } from './rows';
import { useSearch } from './useSearch';

/** Finds messages in all nebulas of a constellation. */
export const ConstellationSearch = ({ cid }: { cid: string }) => (
  <InConstellation cid={cid}>{(c) => <Search c={c} />}</InConstellation>
);

function Search({ c }: { c: ConstellationDetail }) {
  const { bottom } = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  const { column, list, rows } = useColumn(720, 18);
  const [text, setText] = useState('');
  const [filters, setFilters] = useState(NO_FILTERS);
  // The filter whose picker is open, or null. Being a single value, it can't leave two pickers
  // open at once.
  const [picking, setPicking] = useState<FilterName | null>(null);
  // Null while there is too little to search for, such as one letter without a filter. The status
  // line then asks for a word or a filter instead of counting hits.
  const wanted = searchFor(text, filters);
  const { results, hasMore, isBehind, problem, more, tryAgain } = useSearch(c.id, wanted);
  const hits = results ?? [];
  // Taken from the text as it stands now, not from the request that brought the hits. The list
  // gets `text` as its `extraData` so that rows already drawn mark the new words too.
  const words = searchWords(text);

  function press(name: FilterName) {
    // The chip of an unset filter opens its picker, or shuts it if it is the open one. The chip of
    // a set filter clears it at once and leaves `picking` alone, so a picker open for another
    // filter stays open.
    if (filters[name] === null) setPicking(picking === name ? null : name);
    else setFilters({ ...filters, [name]: null });
  }

  // A problem goes before all else. 'Searching…' shows only while there are no hits to look at:
  // when hits are still listed and the search is behind, their count stays. A `+` in that count,
  // as in '3+ messages', comes from `hasMore`.
  const status =
    problem ??
    (wanted
      ? isBehind && hits.length === 0
        ? 'Searching…'
        : countLine(hits, hasMore)
      : 'Type a word, or pick a filter.');
  // Tells only that the results have caught up with what is wanted, not that there are none: the
  // list shows its empty component just when it has no rows. Without this check, 'Nothing found'
  // would flash up before an answer has come.
  const isNothing = results && !isBehind;
  return (
    <NightScreen>
      <NightHeader close title={`Search ${c.name}`} />
      <View style={[column, styles.parts]}>
        <SearchBox focusRing autoFocus value={text} onChange={setText} placeholder={`Search ${c.name}`} />
        <ChipRow>
          {FILTER_NAMES.map((name) => {
            // Null for an unset filter. The chip then reads '+ has:', and '✓ has: image' once that
            // is picked. It also looks switched on while its picker is open, before anything is
            // chosen.
            const chosen = chosenIn(filters, name);
            return (
              <Chip
                key={name}
                label={chosen === null ? `+ ${name}:` : `✓ ${name}: ${chosen}`}
                on={chosen !== null || picking === name}
                onPress={() => press(name)}
              />
            );
          })}
        </ChipRow>
        {picking && (
          <FilterPicker
            key={picking}
            c={c}
            filter={picking}
            onPick={(value) => {
              // `value` carries just the key of the filter that was open, such as { has: 'image'
              // }, so the spread leaves the other filters as they were.
              setFilters({ ...filters, ...value });
              setPicking(null);
            }}
          />
        )}
        <Text size={13} weight="medium" accessibilityLiveRegion="polite" tone="muted">
          {status}
        </Text>
        {problem !== undefined && (
          <NightButton kind="outline" label="Try again" onPress={tryAgain} style={styles.again} />
        )}
        <LegendList
          data={rowsOf(hits)}
          extraData={text}
          keyExtractor={({ key }: SearchRow) => key}
          renderItem={({ item }: { item: SearchRow }) =>
            'hit' in item ? (
              <HitRow hit={item.hit} words={words} onJump={(hit) => jumpToHit(c.id, hit)} />
            ) : (
              <Head name={item.name} count={item.count} />
            )
          }
          estimatedItemSize={72}
          recycleItems={false}
          onEndReached={more}
          onEndReachedThreshold={0.5}
          ListEmptyComponent={
            isNothing ? (
              <NothingListed
                text={
                  isFiltered(filters)
                    ? 'Nothing matches all those filters. Try removing one.'
                    : 'Nothing found. Try other words.'
                }
              />
            ) : null
          }
          contentContainerStyle={{ ...rows, paddingBottom: bottom + keyboard + 24 }}
          style={list}
          {...tapsWithKeyboard}
          {...dragHidesKeyboard}
        />
      </View>
    </NightScreen>
  );
}

/**
 * `count` is the number of hits loaded so far in that nebula, so it can grow when a further page
 * comes in.
 */
const Head = ({ name, count }: { name: string; count: number }) => (
  <View style={styles.head}>
    <StarGlyph size={12} color={N.orange} />
    <Caps style={styles.caps}>{`${name} · ${plural(count, 'result')}`}</Caps>
  </View>
);

const styles = StyleSheet.create({
  parts: { gap: 12 },
  again: { alignSelf: 'flex-start' },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingTop: 10, paddingBottom: 8 },
  caps: { flexShrink: 1 },
});
