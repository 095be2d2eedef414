/*
 * Shows the emoji of one tab, or those that match a search, and hands the picked one to its
 * caller. The recent emoji and the table load separately, so either can be there before the other.
 * From these, the query and the pressed tab, the picker works out on each render what to show, and
 * whether an empty result means nothing found, still loading or failed. The grid cuts the flat
 * list into rows, and a press travels back up through row and grid to be noted as used before the
 * caller hears of it.
 */
import { LegendList } from '@legendapp/list/react-native';
import { useEffect, useState } from 'react';
import { Text as PlainText, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { searchKeys } from '@/platform/fields';
import { tapsWithKeyboard } from '@/platform/lists';
import { hasTouchScreen } from '@/platform/touchScreen';
import { SearchBox, Text } from '../controls';
import { useSheetFoot } from '../sheetFoot';
import { useTheme } from '../theme';
import { noteEmojiUsed, recentEmoji } from './recent';
import { type PickerEmoji, type PickerGroup, pickerGroups, searchEmoji } from './table';

/**
 * Both the cutting into rows and the width of a cell come from this: 8 columns give cells of
 * 12.5%.
 */
const COLUMNS = 8;

/** What stands in the sheet of emoji. */
export function EmojiPicker({ onDone }: { onDone: (emoji: string) => void }) {
  const bottom = useSheetFoot();
  const [query, setQuery] = useState('');
  // Stays undefined until a tab is pressed, so that the tab shown at first can still depend on
  // what loads.
  const [chosenTab, setTab] = useState<string>();
  const { groups, recent, failed } = useEmoji();
  // While the recent emoji load, their length is undefined, not 0, so "recent" is selected. If the
  // list then turns out empty, the selection moves to the smileys, but not once somebody has
  // pressed a tab.
  const tab = chosenTab ?? (recent?.length === 0 ? 'smileys' : 'recent');
  const searching = query.trim() !== '';
  // A search looks through the groups whatever the tab, and the tab comes back when the query is
  // cleared. Its limit of 120 fills 15 rows of 8.
  const shown = searching
    ? searchEmoji(groups, query, 120)
    : tab === 'recent'
      ? (recent ?? [])
      : (groups.find((group) => group.id === tab)?.emoji ?? []);
  // Tells an empty result from one that isn't there yet. A search or a group waits for the table,
  // the recent tab for its own list. Until then an empty grid is drawn instead of a message,
  // unless the table failed.
  const ready = searching || tab !== 'recent' ? groups.length > 0 : recent !== undefined;
  const nothing = searching ? 'No emoji found' : 'Emoji you use show up here.';

  return (
    <View {...searchKeys} style={[styles.body, { paddingBottom: bottom }]}>
      <View style={styles.search}>
        <SearchBox
          value={query}
          onChangeText={setQuery}
          placeholder="Search emoji"
          autoFocus={!hasTouchScreen}
        />
      </View>
      {!searching && <Tabs groups={groups} selected={tab} onSelect={setTab} />}
      {shown.length === 0 && (ready || failed) ? (
        <Text tone="muted" style={styles.empty}>
          {ready ? nothing : "Couldn't load the emoji. Try again in a moment."}
        </Text>
      ) : (
        <Grid
          key={searching ? 'search' : tab}
          emoji={shown}
          onPick={(emoji) => {
            // Not awaited: saving goes on while the caller already has the emoji.
            noteEmojiUsed(emoji);
            onDone(emoji);
          }}
        />
      )}
    </View>
  );
}

/** The groups are empty, and the recent ones missing, until they are there. */
function useEmoji() {
  const [groups, setGroups] = useState<PickerGroup[]>([]);
  const [recent, setRecent] = useState<PickerEmoji[]>();
  const [failed, setFailed] = useState(false);
  // Runs once for each mount, so an emoji picked now joins the recent tab when the picker is next
  // opened.
  useEffect(() => {
    // Just the characters are saved, so the emoji serves as its own label. Empty words do no harm,
    // as a search goes through the groups and not through this list.
    recentEmoji().then((list) => setRecent(list.map((emoji) => ({ emoji, label: emoji, words: '' }))));
    pickerGroups().then(setGroups, (error) => {
      console.warn('[emoji] loading failed', error);
      // Stays set until the picker is mounted again. The loader forgets a failed attempt, so that
      // mount tries anew.
      setFailed(true);
    });
  }, []);
  return { groups, recent, failed };
}

type TabsProps = { groups: PickerGroup[]; selected: string; onSelect: (id: string) => void };

function Tabs({ groups, selected, onSelect }: TabsProps) {
  const { c } = useTheme();
  // The recent tab doesn't depend on the table, so it stands there while the groups load. The
  // others take their first emoji as their face.
  const tabs = [
    { id: 'recent', label: 'Recently used', face: '\u{1F558}' },
    ...groups.map(({ id, label, emoji }) => ({ id, label, face: emoji[0]?.emoji ?? '' })),
  ];
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      accessibilityRole="tablist"
      style={styles.tabs}
      contentContainerStyle={styles.tabRow}
    >
      {tabs.map(({ id, label, face }) => (
        <Pressable
          key={id}
          accessibilityRole="tab"
          accessibilityLabel={label}
          aria-selected={id === selected}
          onPress={() => onSelect(id)}
          style={[styles.tab, id === selected && { backgroundColor: c.accentSoft }]}
        >
          <PlainText allowFontScaling={false} style={styles.tabFace}>
            {face}
          </PlainText>
        </Pressable>
      ))}
    </ScrollView>
  );
}

/**
 * Its key in the picker changes with the tab and at the start or end of a search, which mounts a
 * new list instead of keeping the old scroll position.
 */
function Grid({ emoji, onPick }: { emoji: PickerEmoji[]; onPick: (emoji: string) => void }) {
  // Rounded up, so that a last row that isn't full is kept: 20 emoji give 3 rows, the last with 4.
  // A row's key is its first emoji, which relies on none appearing twice in the list.
  const rows = Array.from({ length: Math.ceil(emoji.length / COLUMNS) }, (_, row) =>
    emoji.slice(row * COLUMNS, (row + 1) * COLUMNS),
  );
  return (
    <View accessibilityRole="toolbar" accessibilityLabel="Emoji" style={styles.grid}>
      <LegendList
        data={rows}
        keyExtractor={(row) => row[0]?.emoji ?? ''}
        renderItem={({ item }) => <Row emoji={item} onPick={onPick} />}
        estimatedItemSize={46}
        recycleItems={false}
        {...tapsWithKeyboard}
        style={styles.grid}
        contentContainerStyle={styles.gridContent}
      />
    </View>
  );
}

/**
 * Inside the map, "emoji" is the text of one cell and hides the row's list of the same name.
 */
function Row({ emoji, onPick }: { emoji: PickerEmoji[]; onPick: (emoji: string) => void }) {
  const { c } = useTheme();
  return (
    <View style={styles.row}>
      {emoji.map(({ emoji, label }) => (
        <Pressable
          key={emoji}
          accessibilityRole="button"
          accessibilityLabel={label}
          onPress={() => onPick(emoji)}
          style={({ pressed }) => [styles.cell, pressed && { backgroundColor: c.surface2 }]}
        >
          <PlainText allowFontScaling={false} style={styles.face}>
            {emoji}
          </PlainText>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  body: { height: 460, flexShrink: 1 },
  search: { marginHorizontal: 16 },
  tabs: { flexGrow: 0, flexShrink: 0, marginTop: 8 },
  tabRow: { paddingHorizontal: 12, gap: 4 },
  tab: { width: 44, height: 40, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  tabFace: { fontSize: 22 },
  grid: { flex: 1 },
  gridContent: { paddingTop: 6, paddingLeft: 10, paddingRight: 10 },
  row: { flexDirection: 'row' },
  cell: {
    width: `${100 / COLUMNS}%`,
    aspectRatio: 1,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  face: { fontSize: 28 },
  empty: { padding: 24, textAlign: 'center' },
});
