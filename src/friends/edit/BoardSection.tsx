/*
 * Lists the tiles of the board draft and lets them be added, edited, moved and removed. The rows
 * are drawn from the draft store, and a tap opens a menu for the tile at that place. Moving and
 * removing write a whole new array to the draft, which draws the list again; adding and editing
 * happen on a screen of their own. A tile has no id, so its place in the array is what identifies
 * it throughout.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { StoredTile } from '@/core/records';
import { openEditBoard } from '@/navigation';
import { plural } from '@/rules';
import { BOARD_TILES_MAX } from '@/rules/profiles';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { runChoice } from '@/ui/overlays';
import { useTheme } from '@/ui/theme';
import { setDraftBoard, TILE_NAMES, useBoardDraft } from './boardDraft';

/** The tiles of my board, to be added, changed and put in order. */
export function BoardSection() {
  const { c } = useTheme();
  // Just the board is picked from the store, so other changes in there don't draw this again.
  const board = useBoardDraft((s) => s.board);
  // The button for adding goes away once the board is full. Opened without a kind or place, the
  // editor starts on something new.
  return (
    <View>
      <View style={styles.heading}>
        <Text size={12} weight="bold" tone="muted" accessibilityRole="header" style={styles.title}>
          Your board · {board.length} of {BOARD_TILES_MAX}
        </Text>
        {board.length < BOARD_TILES_MAX && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="Add to your board"
            hitSlop={6}
            onPress={() => openEditBoard()}
            style={({ pressed }) => [styles.add, pressed && styles.pressed]}
          >
            <Text size={15} weight="bold" tone="accent">
              + Add
            </Text>
          </Pressable>
        )}
      </View>
      {board.length > 0 ? (
        <View style={[styles.list, { borderColor: c.line }]}>
          {board.map((tile, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: tiles have nothing but their place
            <TileRow key={at} tile={tile} at={at} />
          ))}
        </View>
      ) : (
        <Text size={14} tone="muted" style={styles.none}>
          Show off your favorite games, a constellation you love, a note or what you’re into.
        </Text>
      )}
    </View>
  );
}

/**
 * The least width of a title at the usual text size, before the detail has to go below it.
 */
const LEAST_TITLE = 110;

/**
 * The least width grows with the text: at a scale of 2 it is 220. Where that and the detail don't
 * fit side by side, the row wraps; where they do, the title takes up the rest and pushes the
 * detail to the right edge.
 */
function TileRow({ tile, at }: { tile: StoredTile; at: number }) {
  const { c } = useTheme();
  const { fontScale } = useWindowDimensions();
  const title = nameOf(tile);
  const detail = detailOf(tile);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}. Edit, move or remove`}
      android_ripple={{ color: c.line }}
      onPress={() => tileMenu(at)}
      style={({ pressed }) => [
        styles.row,
        at > 0 && { borderTopWidth: 1, borderColor: c.line },
        pressed && { backgroundColor: c.surface },
      ]}
    >
      <Text tone="muted" aria-hidden>
        ≡
      </Text>
      <View style={styles.texts}>
        <Text weight="medium" style={{ flexGrow: 1, flexBasis: LEAST_TITLE * fontScale }}>
          {title}
        </Text>
        {detail !== null && (
          <Text size={14} tone="muted">
            {detail}
          </Text>
        )}
      </View>
      <Icon name="chevronRight" size={18} color={c.faint} />
    </Pressable>
  );
}

/** A newer app may have put something here that this one doesn't know: it can still be moved and removed. */
const nameOf = ({ kind }: StoredTile) => TILE_NAMES[kind] ?? 'Something newer';

/**
 * Null means no detail at all. A tile with no tags gives 0, which is still shown, as the row
 * checks for null and not for something falsy.
 */
function detailOf(tile: StoredTile) {
  if (tile.kind === 'games') return plural(tile.games.length, 'game');
  if (tile.kind === 'into') return tile.tags.length;
  return tile.kind === 'playing' ? 'Live' : null;
}

/**
 * Reads the board at the moment of the tap, not the one that was drawn, so that a move starts from
 * the latest draft.
 */
function tileMenu(at: number) {
  const { board } = useBoardDraft.getState();
  const tile = board[at];
  // The board may have become shorter since the row was drawn.
  if (!tile) return;
  const others = board.filter((_, other) => other !== at);
  // The place is counted among the others, without the tile itself. With A, B, C and B tapped, the
  // others are A, C: up puts B at 0 for B, A, C, and down puts it at 2 for A, C, B.
  const moveTo = (place: number) => () =>
    setDraftBoard([...others.slice(0, place), tile, ...others.slice(place)]);
  const { kind } = tile;
  // An entry whose condition fails is false instead of an item. Editing is left out for "playing"
  // and for kinds this app doesn't know. The last of three tiles is at 2, which is also the number
  // of others, so it can't move down.
  runChoice(
    [
      kind !== 'playing' &&
        kind in TILE_NAMES && {
          key: 'edit',
          label: 'Edit',
          icon: 'pencil',
          run: () => openEditBoard(kind, at),
        },
      at > 0 && { key: 'up', label: 'Move up', icon: 'arrowUp', run: moveTo(at - 1) },
      at < others.length && { key: 'down', label: 'Move down', icon: 'arrowDown', run: moveTo(at + 1) },
      {
        key: 'remove',
        label: 'Remove from your board',
        icon: 'trash',
        danger: true,
        // This changes the draft alone, where the others already stand in their right order.
        run: () => setDraftBoard(others),
      },
    ],
    nameOf(tile),
  );
}

/**
 * The list clips its rows, so that the background of a pressed one doesn't stick out of the round
 * corners. The heading is at least as high as its button, and so keeps its height when a full
 * board takes that away.
 */
const styles = StyleSheet.create({
  heading: { minHeight: 44, flexDirection: 'row', alignItems: 'center', marginTop: 20 },
  title: { flex: 1, textTransform: 'uppercase', letterSpacing: 0.7 },
  add: { outlineOffset: 1, minHeight: 44, justifyContent: 'center', paddingHorizontal: 4 },
  pressed: { opacity: 0.7 },
  list: { borderWidth: 1, borderRadius: 14, overflow: 'hidden' },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 14 },
  // In large text, the detail goes below the title.
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  none: { lineHeight: 20, paddingVertical: 6 },
});
