/*
 * Draws the tiles of a profile board. boardRows first puts them into rows, and Tile then picks the
 * component for each tile by its kind. The person's id and the preview flag travel down with them,
 * because the links need the one and are left out by the other. With large text, rows turn into
 * columns.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { BoardTile } from '@/core/records';
import { openGames } from '@/navigation';
import { playtimeLabel } from '@/rules/playedGames';
import { Text, TextButton } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { boardRows } from './boardRows';
import { ConstellationTile } from './ConstellationTile';
import { GameArt } from './GameArt';
import { IgdbCredit } from './IgdbCredit';
import { Kicker } from './Kicker';
import { onNight } from './onNight';

type Props = {
  tiles: readonly BoardTile[];
  /** Whose board it is. */
  userId: string;
  /** Only looked at: nothing on it can be pressed. */
  preview?: boolean;
};

/** What somebody has put on their profile. */
export function BoardTiles({ tiles, userId, preview }: Props) {
  // Two words of large text don't fit beside each other.
  const isLarge = useWindowDimensions().fontScale >= 1.5;
  // A tile alone in a row that isn't full gets an empty cell beside it, which keeps it at half the
  // width: of 360 with a gap of 8, that is 176. In a column there is nothing to share, so both the
  // filler and the cell style are dropped.
  return (
    <View style={styles.board}>
      {boardRows(tiles).map(({ full, tiles }, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: tiles have nothing but their place
        <View key={at} style={[styles.row, isLarge && styles.column]}>
          {tiles.map((tile, at) => (
            <View
              // biome-ignore lint/suspicious/noArrayIndexKey: tiles have nothing but their place
              key={at}
              style={!isLarge && styles.cell}
            >
              <Tile tile={tile} userId={userId} preview={preview} />
            </View>
          ))}
          {!full && !isLarge && tiles.length === 1 && <View style={styles.cell} />}
        </View>
      ))}
    </View>
  );
}

function Tile({ tile, userId, preview }: { tile: BoardTile } & Omit<Props, 'tiles'>) {
  // Checking the kind also narrows the type, so each case can reach only the fields of its own
  // tile. There is no default: a new kind is drawn only once it has a case here.
  switch (tile.kind) {
    case 'games':
      return <GamesTile games={tile.games} userId={userId} preview={preview} />;
    case 'constellation':
      return <ConstellationTile c={tile.constellation} preview={preview} />;
    case 'note':
      return <NoteTile text={tile.text} />;
    case 'into':
      return <IntoTile tags={tile.tags} />;
    case 'playing':
      return <PlayingTile game={tile.game} cover={tile.cover} />;
  }
}

function NoteTile({ text }: { text: string }) {
  const { c } = useTheme();
  return (
    <View style={[styles.tile, { backgroundColor: c.surface }]}>
      <Kicker text="Note" />
      <Text size={13.5} style={styles.note}>
        {text}
      </Text>
    </View>
  );
}

/**
 * Its props are taken from the record's own type, without the kind that Tile has already used. The
 * colors come from onNight and not from the theme, so the text has to use them too. Without a
 * game, the tile stays and says so.
 */
const PlayingTile = ({ game, cover }: Omit<Extract<BoardTile, { kind: 'playing' }>, 'kind'>) => (
  <View style={[styles.tile, { backgroundColor: onNight.ground }]}>
    <Kicker dark text="Playing now" />
    {game ? (
      <View style={styles.playing}>
        <GameArt name={game} width={28} radius={5} cover={cover} />
        <Text size={13.5} weight="bold" numberOfLines={2} style={[styles.fill, { color: onNight.ink }]}>
          {game}
        </Text>
      </View>
    ) : (
      <Text size={12.5} style={{ color: onNight.soft }}>
        Nothing right now
      </Text>
    )}
  </View>
);

/**
 * The element type comes from the board's record, so a change there shows up here when compiling.
 */
type GamesProps = { games: Extract<BoardTile, { kind: 'games' }>['games'] } & Omit<Props, 'tiles'>;

function GamesTile({ games, userId, preview }: GamesProps) {
  const { c } = useTheme();
  // Playtime is checked by type and not by truth: zero seconds still get their line, and a bare 0
  // never lands outside a Text, which React Native refuses. From 3600 seconds on, hours are
  // rounded, so 5400 reads "2 h"; 1800 goes to playtimeLabel. A preview leaves out the whole row
  // of links, and the credit stands there only if at least one game has a cover.
  return (
    <View style={[styles.tile, styles.bordered, { borderColor: c.line }]}>
      <Kicker text="Favorite games" />
      <View style={styles.games}>
        {games.map(({ key, name, cover, seconds }) => (
          <View key={key} style={styles.game}>
            <GameArt name={name} cover={cover} />
            <View>
              <Text size={12.5} weight="bold" numberOfLines={1}>
                {name}
              </Text>
              {typeof seconds === 'number' && (
                <Text size={12} tone="muted" numberOfLines={1}>
                  {boardPlaytime(seconds)}
                </Text>
              )}
            </View>
          </View>
        ))}
      </View>
      {!preview && (
        <View style={styles.links}>
          <TextButton
            compact
            role="link"
            label="All their games (My games)"
            onPress={() => openGames(userId)}
            style={styles.link}
          />
          {games.some(({ cover }) => cover) && <IgdbCredit />}
        </View>
      )}
    </View>
  );
}

/** "2 h", "30 minutes" */
const boardPlaytime = (seconds: number) =>
  seconds >= 3600 ? `${Math.round(seconds / 3600)} h` : playtimeLabel(seconds);

function IntoTile({ tags }: { tags: string[] }) {
  const { c } = useTheme();
  // Tags run on into further lines as they fill up. A very long one is held to the width of the
  // tile and breaks inside its own pill.
  return (
    <View style={[styles.tile, styles.bordered, { borderColor: c.line }]}>
      <Kicker text="I’m into" />
      <View style={styles.tags}>
        {tags.map((tag, at) => (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: a tag can stand there twice
            key={at}
            style={[styles.tag, { backgroundColor: c.surface }]}
          >
            <Text size={13} weight="medium">
              {tag}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * A tile grows to fill its cell, so two in a row end at the same height even if one has less in
 * it. A game takes at most a third of the tile, which keeps a single cover from being stretched
 * across it. The zero minWidth lets long names be cut off instead of widening their cell.
 */
const styles = StyleSheet.create({
  board: { gap: 8 },
  row: { flexDirection: 'row', gap: 8 },
  column: { flexDirection: 'column' },
  cell: { flex: 1, minWidth: 0 },
  tile: { flexGrow: 1, borderRadius: 18, padding: 12, gap: 8 },
  bordered: { borderWidth: 1 },
  fill: { flex: 1, minWidth: 0 },
  note: { lineHeight: 19 },
  playing: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  games: { flexDirection: 'row', gap: 10 },
  game: { flex: 1, minWidth: 0, maxWidth: '33%', gap: 6 },
  links: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' },
  link: { minHeight: 44 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  tag: { maxWidth: '100%', borderRadius: 13, paddingHorizontal: 12, paddingVertical: 5 },
});
