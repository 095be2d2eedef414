/*
 * Lets people search every listed constellation by words, kind and tag. These three go to
 * useDirectory, which returns the results and the means to load more, while the switch for open
 * ones only sifts what has already arrived. Because sifting can leave a short list, useFilled
 * keeps asking for more until the screen is full, the results end or a problem comes up. Joining
 * runs through useWaysIn, whose sheet lies over the list.
 */
import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { dragHidesKeyboard, tapsWithKeyboard } from '@/platform/lists';
import { CONSTELLATION_TYPES, type ConstellationType } from '@/rules/constellations';
import { backOr } from '@/ui/backOr';
import { Spinner, Text, TextButton } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { Loading } from '@/ui/Loading';
import { useColumn } from '@/ui/layout';
import { NotLoaded } from '@/ui/NotLoaded';
import { SearchBox } from '@/ui/night/NightField';
import { useFromTop } from '@/ui/useFromTop';
import { useWaysIn } from '../joining/useWaysIn';
import { NightScreen } from '../NightScreen';
import { DirectoryRow } from './DirectoryRow';
import { Filters } from './Filters';
import { useDirectory } from './useDirectory';

const keyOf = ({ id }: DirectoryEntry) => id;
const requestSent = () => 'Request sent. You’ll get in when a moderator lets you in.';
/**
 * The address can hold any text, so it is checked against the known kinds; anything else counts as
 * no filter.
 */
const isKind = (type?: string): type is ConstellationType =>
  CONSTELLATION_TYPES.some(({ id }) => id === type);

/** What the address asks for. */
type Props = { type?: string; tag?: string };

/** Every constellation that people may find. */
export function DirectoryScreen(asked: Props) {
  const { top, bottom } = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  const { column, list: spanning, rows } = useColumn(720, 18);
  const [text, setText] = useState('');
  // The address sets only the first value. From then on the filters belong to the screen, and a
  // later change of the props doesn't reach them.
  const [type, setType] = useState(isKind(asked.type) ? asked.type : null);
  // An empty tag becomes null too, the same as none.
  const [tag, setTag] = useState(asked.tag || null);
  const [openOnly, setOpenOnly] = useState(false);
  const { results, hasMore, isLoadingMore, problem, tryAgain, more } = useDirectory({ text, type, tag });
  const waysIn = useWaysIn(requestSent);
  const cards = useCx((s) => s.cards);
  // Having joined is checked twice, as the entry and my own list may disagree: a place in my cards
  // is left out even if its entry doesn't say joined.
  const isOpen = ({ id, visibility, joined }: DirectoryEntry) =>
    visibility === 'public' && !joined && !cards.some((card) => card.id === id);
  // Before the first results this is an empty list. The count line and the empty view therefore
  // look at results itself, so that waiting isn't taken for finding nothing. If sifting leaves
  // nothing while more can be loaded, the loading sign stays.
  const shown = (openOnly ? results?.filter(isOpen) : results) ?? [];
  // After a problem it stops asking by itself. The check runs after every render, so without this
  // condition a failed request could be repeated over and over.
  const list = useFilled(() => problem === undefined && more?.());
  // A string compares by its content, where a new array would differ on every render. The switch
  // for open ones isn't part of it.
  useFromTop(list, JSON.stringify([text, type, tag]));

  return (
    <NightScreen>
      <View style={[column, { paddingTop: top + 10 }]}>
        <View style={styles.search}>
          <View style={styles.field}>
            <SearchBox
              focusRing
              autoFocus={!asked.type && !asked.tag}
              value={text}
              onChange={setText}
              placeholder="Find a constellation"
            />
          </View>
          <TextButton label="Cancel" onPress={() => backOr('/constellations')} />
        </View>
        <Filters
          type={type}
          onType={setType}
          tag={tag}
          onTag={setTag}
          openOnly={openOnly}
          onOpenOnly={setOpenOnly}
        />
        <Text size={13} weight="medium" accessibilityLiveRegion="polite" tone="muted" style={styles.count}>
          {results && countLine(shown.length, hasMore)}
        </Text>
        <LegendList
          ref={list}
          data={shown}
          extraData={waysIn.press}
          keyExtractor={keyOf}
          renderItem={({ item }) => <DirectoryRow found={item} onPress={waysIn.press} onTag={setTag} />}
          estimatedItemSize={132}
          recycleItems={false}
          onEndReached={more}
          onEndReachedThreshold={0.5}
          ListEmptyComponent={
            problem !== undefined ? (
              <NotLoaded onTryAgain={tryAgain} text={problem} />
            ) : results && !hasMore ? (
              <EmptyScene
                night
                small
                kind="search"
                title="Nothing found. Try another word, or make your own."
              />
            ) : (
              <Loading />
            )
          }
          ListFooterComponent={shown.length > 0 && isLoadingMore ? <Spinner /> : null}
          contentContainerStyle={{ ...rows, paddingBottom: bottom + keyboard + 24 }}
          style={spanning}
          {...tapsWithKeyboard}
          {...dragHidesKeyboard}
        />
      </View>
      {waysIn.sheet}
    </NightScreen>
  );
}

/**
 * The plus says that the number is only what has been loaded so far: 12 with more to come reads
 * "12+ constellations". A single one is written without it, even if more may follow.
 */
const countLine = (count: number, hasMore: boolean) =>
  count === 1 ? '1 constellation' : `${count}${hasMore ? '+' : ''} constellations`;

/** A list that doesn't fill the screen is never scrolled to its end. What it lacks is loaded all the same. */
function useFilled(more: () => void) {
  const list = useRef<LegendListRef>(null);
  // There is no dependency list on purpose: any render may have changed the rows, the filters or
  // the room, so the length is checked anew after each.
  useEffect(() => {
    // Waits a frame, so that the list can take in the new rows before it is measured.
    const frame = requestAnimationFrame(() => {
      // Without a list both lengths are 0, and as 0 isn't less than 0, nothing is loaded.
      const { contentLength = 0, scrollLength = 0 } = list.current?.getState() ?? {};
      // Rows 500 high in a space of 700 ask for more. Once the content is at least as high as the
      // space, onEndReached takes over.
      if (contentLength < scrollLength) more();
    });
    // The next render or the unmount drops a check that is still waiting, so there is at most one
    // at a time.
    return () => cancelAnimationFrame(frame);
  });
  return list;
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { flex: 1, minWidth: 0 },
  count: { marginTop: 14, marginBottom: 10 },
});
