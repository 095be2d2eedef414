/*
 * Shows a search field over a grid of GIFs, with popular ones while the field is empty. The text
 * belongs to the caller. It is trimmed and held for a moment, then goes to useFoundGifs, whose
 * answer fills the grid and says which search it belongs to. That answer may lag behind the field,
 * so the two are compared to tell whether a search is still under way. Before a first answer there
 * are either placeholder tiles or the problem with a retry.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { GifItem } from '@/core/records';
import { useSteady } from '@/core/useSteady';
import { Picture } from '@/platform/Picture';
import { hasTouchScreen } from '@/platform/touchScreen';
import { gifUrl } from '@/rules';
import { useAfter } from '@/ui/clocks';
import { SearchBox, Spinner, Text } from '@/ui/controls';
import { NotLoaded } from '@/ui/NotLoaded';
import { useSettled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { useFoundGifs } from './found';
import { TileGrid } from './TileGrid';

/**
 * In milliseconds. Shorter asks the server more often while someone types, longer makes the
 * results feel late.
 */
const TYPING_MS = 350;

type Props = { text: string; onText: (text: string) => void; onPick: (gif: GifItem) => void };

/** What is popular, or what is searched for. */
export function GifSearch({ text, onText, onPick }: Props) {
  const { c } = useTheme();
  // Spaces around the words don't count: "cat" and "cat " are one search, and a field of spaces
  // shows what is popular.
  const wanted = text.trim();
  // A moment after the last letter; an emptied field counts at once.
  const typed = useSteady(wanted, wanted ? TYPING_MS : 0);
  // An empty field gives '' here even if typed still holds the last word. After the first letter
  // it's the other way round: typed is still '', so the popular ones stay until the typing pauses.
  const { found, problem, reload, more } = useFoundGifs(wanted && typed);
  // Watches the search the tiles belong to, not the text in the field. Until it has settled the
  // grid takes no touches, so a tap meant for an old tile can't pick the one that replaced it.
  const isStill = useSettled(found?.search ?? '', true);
  return (
    <View style={styles.fill}>
      <View style={styles.search}>
        <SearchBox
          value={text}
          onChangeText={onText}
          placeholder="Search GIPHY"
          accessibilityLabel="Search GIFs"
          maxLength={50}
          autoFocus={!hasTouchScreen}
        />
      </View>
      <View style={styles.caption}>
        <Text size={12} weight="bold" tone="faint" accessibilityRole="header" style={styles.capitals}>
          {wanted ? 'Results' : 'Trending'}
        </Text>
        {found && found.search !== wanted && <Searching key={wanted} />}
      </View>
      {found ? (
        <View pointerEvents={isStill ? 'auto' : 'none'} style={styles.fill}>
          <Found {...found} onPick={onPick} onEnd={more} problem={problem?.message} />
        </View>
      ) : problem ? (
        <NotLoaded text={problem.message} onTryAgain={reload} />
      ) : (
        <Loading />
      )}
      <View style={[styles.credit, { borderColor: c.line }]}>
        <Text size={11} tone="faint">
          Powered by
        </Text>
        <Text size={13} weight="bold">
          GIPHY
        </Text>
      </View>
    </View>
  );
}

/**
 * Quicker answers show no spinner at all. The caption gives Searching the wanted text as its key,
 * so a changed text starts this wait again.
 */
const SLOW_MS = 800;

/** Beside what was found before, when the answer takes its time. */
const Searching = () => useAfter(SLOW_MS) && <Spinner />;

type FoundProps = {
  /**
   * The search these GIFs answer, which may be older than what is in the field.
   */
  search: string;
  gifs: GifItem[];
  onPick: Props['onPick'];
  /**
   * Called at the end of the list, and also by "Try again" in the footer, since both ask for the
   * next page.
   */
  onEnd: () => void;
  /** Why no more of them came. */
  problem?: string;
};

/**
 * An answer without GIFs gets a sentence in place of the grid, naming the search that was
 * answered.
 */
function Found({ search, gifs, onPick, onEnd, problem }: FoundProps) {
  if (gifs.length === 0) {
    return (
      <Text tone="muted" accessibilityLiveRegion="polite" style={styles.nothing}>
        {`No GIFs for “${search}”.`}
      </Text>
    );
  }
  return (
    <TileGrid
      // What is found begins at its first row.
      key={search}
      {...TILES}
      items={gifs}
      keyOf={({ id }) => id}
      renderTile={(gif) => <Tile gif={gif} onPress={() => onPick(gif)} />}
      onEnd={onEnd}
      footer={problem ? <NotLoaded text={problem} onTryAgain={onEnd} /> : undefined}
    />
  );
}

/**
 * Shared by the real grid and the placeholders, so both lay out alike. At 4 / 3, a tile 160 wide
 * is 120 high.
 */
const TILES = { columns: 2, ratio: 4 / 3 };

/**
 * The background fills the tile until its picture has faded in. A screen reader hears the title,
 * as the picture itself carries no label here.
 */
function Tile({ gif, onPress }: { gif: GifItem; onPress: () => void }) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`Send GIF: ${gif.title}`}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, { backgroundColor: c.surface2 }, pressed && styles.pressed]}
    >
      <Picture source={{ uri: gifUrl(gif.id) }} fadeMs={150} style={styles.picture} />
    </Pressable>
  );
}

/** The first tiles, still without pictures. */
function Loading() {
  // Six places in two columns make three rows. No onEnd is passed, so reaching the end of the
  // placeholders asks for nothing.
  const { c } = useTheme();
  return (
    <View role="progressbar" aria-label="Loading…" style={styles.fill}>
      <TileGrid
        {...TILES}
        items={['1', '2', '3', '4', '5', '6']}
        keyOf={(place) => place}
        renderTile={() => <View style={[styles.tile, { backgroundColor: c.surface }]} />}
      />
    </View>
  );
}

/**
 * The zero minHeight in fill lets the grid shrink to the room that is left, so it scrolls instead
 * of pushing the credit out of the sheet.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
  search: { marginHorizontal: 16 },
  caption: {
    minHeight: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginHorizontal: 18,
    marginTop: 10,
    marginBottom: 6,
  },
  capitals: { textTransform: 'uppercase', letterSpacing: 0.6 },
  nothing: { flex: 1, padding: 24, textAlign: 'center' },
  tile: { flex: 1, borderRadius: 12, overflow: 'hidden' },
  pressed: { opacity: 0.7 },
  picture: { flex: 1 },
  credit: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'flex-end',
    gap: 5,
    paddingHorizontal: 18,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});
