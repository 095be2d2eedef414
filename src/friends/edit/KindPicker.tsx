/*
 * Lists the kinds of tile that can be added and reports the one pressed. It neither builds a tile
 * nor moves on itself: EditBoard opens the matching editor, or puts the tile on the board at once
 * for "playing", which has nothing to fill in.
 */
import { StyleSheet, View } from 'react-native';
import type { StoredTile } from '@/core/records';
import { BOARD_GAMES_MAX, BOARD_NOTE_MAX, BOARD_TAGS_MAX } from '@/rules/profiles';
import { Screen } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';
import { TILE_NAMES } from './boardDraft';
import { Row } from './Row';

type Kind = StoredTile['kind'];

/**
 * The rows appear in this order. The limits come from the shared rules, so the texts follow when
 * those change.
 */
const KINDS: [kind: Kind, sub: string][] = [
  ['games', `Up to ${BOARD_GAMES_MAX}, with their pictures`],
  ['constellation', 'Public ones you’re in, with Join'],
  ['note', `A few words, up to ${BOARD_NOTE_MAX} characters`],
  ['into', `Up to ${BOARD_TAGS_MAX} short tags`],
  ['playing', 'Shows the game you’re in right now'],
];

/**
 * With hasPlaying, that row is left out, so a second such tile can't be picked. The other kinds
 * may repeat.
 */
export function KindPicker({ hasPlaying, onPick }: { hasPlaying: boolean; onPick: (kind: Kind) => void }) {
  const { c } = useTheme();
  // Being a Record, it has to name a colour for each kind, or it won't compile. KINDS is a plain
  // list and gives no such warning when a kind is added.
  const swatches: Record<Kind, object> = {
    games: { backgroundColor: '#5E9E4E' },
    constellation: { backgroundColor: '#7C3AED' },
    note: { backgroundColor: c.surface },
    into: { backgroundColor: c.surface2 },
    playing: { backgroundColor: '#1C1210' },
  };
  return (
    <Screen title="Add to your board" contentStyle={styles.rows}>
      {KINDS.map(
        ([kind, sub]) =>
          (kind !== 'playing' || !hasPlaying) && (
            <Row
              key={kind}
              left={<View style={[styles.swatch, { borderColor: c.fieldLine }, swatches[kind]]} />}
              title={TILE_NAMES[kind]}
              sub={sub}
              onPress={() => onPick(kind)}
            />
          ),
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  rows: { gap: 4, paddingHorizontal: 8 },
  // By night, some have nearly the colour of the ground.
  swatch: { width: 38, height: 38, borderRadius: 11, borderWidth: 1 },
});
