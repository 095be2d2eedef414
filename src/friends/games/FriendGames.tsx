/*
 * Shows what another person has played: two totals on top, then favorites as cards with a bar,
 * then the other games as plain rows. FriendGames loads the games and chooses between the list, a
 * note that they are kept private, a refusal, a failed load and the loading sign. Hidden games are
 * dropped before the list is built, so they count in no total and no bar. Played flattens headings
 * and games into one array of keyed rows, which GamesList draws.
 */
import { StyleSheet, View } from 'react-native';
import type { GameEntry } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import { isRefusal } from '@/core/http';
import { useStore } from '@/core/stores/store';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { Icon } from '@/ui/Icon';
import { Loading } from '@/ui/Loading';
import { NotLoaded } from '@/ui/NotLoaded';
import { Screen } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';
import { GameTexts } from './GameRow';
import { GamesList, type ListRow } from './GamesList';
import { GameTile } from './GameTile';
import { gameLabel, gameLine, sortGames, useGames, usePlayingNow } from './games';

/** What somebody else has played. */
export function FriendGames({ userId }: { userId: string }) {
  // The person may not be in the store, and name is then undefined. The texts below have a wording
  // for that.
  const person = useStore((s) => s.people[userId]);
  const name = person && firstNameOf(person);
  // Data is looked at before the problem, so games that are held stay on screen even if a problem
  // is reported beside them. A refusal shows its message without a way to try again, while other
  // problems offer a reload.
  const { data, problem, reload } = useGames(userId, false);
  return (
    <Screen title={name ? `${name}'s games` : 'My games'} scroll={false} contentStyle={styles.content}>
      {data?.shared ? (
        <Played userId={userId} name={name} games={data.games.filter(({ hidden }) => !hidden)} />
      ) : data ? (
        <KeptToThemselves name={name} />
      ) : problem && isRefusal(problem) ? (
        <View style={styles.centre}>
          <Text tone="muted" accessibilityRole="alert" style={styles.centred}>
            {problem.message}
          </Text>
        </View>
      ) : problem ? (
        <NotLoaded text={problem.message} onTryAgain={reload} />
      ) : (
        <Loading />
      )}
    </Screen>
  );
}

/**
 * Stands in for the list when an answer came but its shared flag isn't set. That is no error, so
 * there is nothing to retry.
 */
function KeptToThemselves({ name }: { name?: string }) {
  const { c } = useTheme();
  return (
    <View style={styles.centre}>
      <Icon name="lock" size={28} color={c.muted} />
      <Text tone="muted" style={styles.centred}>
        {name ? `${name} keeps their games to themselves.` : 'They keep their games to themselves.'}
      </Text>
    </View>
  );
}

/**
 * The games come without the hidden ones, which FriendGames has filtered out.
 */
type PlayedProps = { userId: string; name?: string; games: GameEntry[] };

/**
 * Sorts once and then splits by favorite, so both sections keep the order of sortGames.
 */
function Played({ userId, name, games }: PlayedProps) {
  const playing = usePlayingNow(userId);
  const sorted = sortGames(games);
  // Summed in seconds and rounded once for display: 5400 seconds are 1.5 hours and show as "2 h".
  const total = games.reduce((sum, { seconds }) => sum + seconds, 0);
  // The longest time of all the games shown, favorite or not, is the full width of a bar. With
  // 7200 as the longest, a favorite of 1800 seconds gets a part of 0.25. The 1 keeps the division
  // from being 0 / 0 when no game has any time yet.
  const most = Math.max(1, ...games.map(({ seconds }) => seconds));
  // A section without games gives no rows, not even its heading. Without any games the rows are
  // therefore empty, which is what lets the list show its empty scene.
  const rowsOf = (favorite: boolean, title: string): ListRow[] => {
    const shown = sorted.filter((game) => game.favorite === favorite);
    if (shown.length === 0) return [];
    // Headings and games share one list and so one set of keys. The leading space keeps a heading
    // apart from a game whose key is the same word.
    return [
      { key: ` ${title}`, row: <Heading title={title} accent={favorite} /> },
      ...shown.map((g) => ({
        key: g.key,
        row: favorite ? (
          <Favorite g={g} playing={playing} part={g.seconds / most} />
        ) : (
          <Other g={g} playing={playing} />
        ),
      })),
    ];
  };
  // The list gets all the games beside the rows, because it looks through their covers to decide
  // on the credit.
  return (
    <GamesList
      top={
        <View style={styles.stats}>
          <Stat value={`${Math.round(total / 3600)} h`} label="total playtime" />
          <Stat value={`${games.length}`} label={games.length === 1 ? 'game played' : 'games played'} />
        </View>
      }
      rows={[...rowsOf(true, 'Favorites'), ...rowsOf(false, 'Most played')]}
      games={games}
      empty={
        <EmptyScene
          small
          kind="games"
          title="No games yet"
          text={
            name
              ? `${name} hasn't played anything Quivel has seen yet.`
              : 'When Quivel on your computer sees you playing something, its time adds up here.'
          }
        />
      }
    />
  );
}

/**
 * Grouped as one accessible element, so that a number is read together with what it counts.
 */
function Stat({ value, label }: { value: string; label: string }) {
  const { c } = useTheme();
  return (
    <View accessible style={[styles.stat, { backgroundColor: c.surface }]}>
      <Text display size={24}>
        {value}
      </Text>
      <Text size={13} tone="muted">
        {label}
      </Text>
    </View>
  );
}

/**
 * The accent goes to the favorites: it colours the title and adds the icon, while the other
 * heading stays muted.
 */
function Heading({ title, accent }: { title: string; accent: boolean }) {
  const { c } = useTheme();
  return (
    <View style={styles.heading}>
      {accent && <Icon name="sparkles" size={16} color={c.accentText} />}
      <Text
        size={12}
        weight="bold"
        tone={accent ? 'accent' : 'muted'}
        accessibilityRole="header"
        style={styles.caps}
      >
        {title}
      </Text>
    </View>
  );
}

/**
 * What both kinds of row need. Played asks once what is being played and hands it to them, so the
 * rows don't ask for themselves.
 */
type GameProps = { g: GameEntry; playing: string | null };

/**
 * The part is this game's share of the longest time, from 0 to 1. The bar is never narrower than
 * 4%, so a part of 0.01 still leaves something to see, while 0.25 gives 25%.
 */
function Favorite({ g, playing, part }: GameProps & { part: number }) {
  const { c } = useTheme();
  const now = useNow(60_000);
  return (
    <View
      accessible
      role="group"
      accessibilityLabel={gameLabel(g, playing, now)}
      style={[styles.favorite, { backgroundColor: c.accentSoft }]}
    >
      <View style={styles.row}>
        <GameTile name={g.name} size={56} radius={14} cover={g.cover} />
        <GameTexts name={g.name} line={gameLine(g, playing, now)} />
      </View>
      <View style={styles.track}>
        <View
          style={[
            styles.bar,
            { backgroundColor: c.accent, width: `${Math.max(4, Math.round(part * 100))}%` },
          ]}
        />
      </View>
    </View>
  );
}

/**
 * A plain row, without a bar. Label and line come from the same two functions as for a favorite,
 * so a game is described alike in both sections.
 */
function Other({ g, playing }: GameProps) {
  const now = useNow(60_000);
  const label = gameLabel(g, playing, now);
  return (
    <View accessible role="group" accessibilityLabel={label} style={[styles.row, styles.other]}>
      <GameTile name={g.name} size={48} radius={12} cover={g.cover} />
      <GameTexts name={g.name} line={gameLine(g, playing, now)} />
    </View>
  );
}

/**
 * The track clips the bar to its rounded ends. The bar has no width here, since Favorite works it
 * out for each game.
 */
const styles = StyleSheet.create({
  // The list goes on to the window's edge.
  content: { paddingBottom: 0 },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 32 },
  centred: { textAlign: 'center' },
  stats: { flexDirection: 'row', gap: 10, paddingHorizontal: 16, paddingBottom: 8 },
  stat: { flex: 1, borderRadius: 18, padding: 14 },
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 8,
  },
  caps: { textTransform: 'uppercase', letterSpacing: 0.7 },
  favorite: { marginHorizontal: 16, marginBottom: 10, borderRadius: 18, padding: 12, gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  other: { paddingHorizontal: 16, paddingVertical: 8 },
  track: { height: 5, borderRadius: 3, overflow: 'hidden', backgroundColor: 'rgba(244,122,31,0.2)' },
  bar: { height: 5, borderRadius: 3 },
});
