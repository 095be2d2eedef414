/*
 * Lists the signed-in user's own games, with a choice of who may see them. Visible games come
 * first, then a switch with the number of hidden ones, and below it the hidden games themselves
 * while it is on. Rows are built anew from the loaded data on each render, and changes go out
 * through the functions of myGames, so this screen keeps nothing but the state of the switch.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { GameEntry } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { plural } from '@/rules';
import { MY_GAMES_VISIBILITY } from '@/rules/constellations';
import { Segmented, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Loading } from '@/ui/Loading';
import { NothingListed } from '@/ui/NothingListed';
import { NotLoaded } from '@/ui/NotLoaded';
import { Screen } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';
import { GameRow, GameTexts } from './GameRow';
import { GamesList, type ListRow } from './GamesList';
import { GameTile } from './GameTile';
import { hoursShort, sortGames, usePlayingNow } from './games';
import { changeGame, changeVisibility, removeGame, useMyGames } from './myGames';

/**
 * Used both as the visible caption and as the label of the control beneath it, so the two can't
 * drift apart.
 */
const WHO = 'Who can see My games';

/** What I have played, and who may see it. */
export function MyOwnGames() {
  const { data, problem, reload } = useMyGames();
  // The id is an empty string while nobody is signed in, because the hook has to be called on each
  // render all the same.
  const playing = usePlayingNow(useSession((s) => s.user?.id ?? ''));
  const [showsHidden, showHidden] = useState(false);
  // Hidden games are still among these. Before the first answer the list is empty, and the screen
  // then tells loading, failure and no games apart by data and problem.
  const games = sortGames(data?.games ?? []);
  // Split off after sorting, so hidden games keep the same order among themselves as the visible
  // ones.
  const hidden = games.filter((game) => game.hidden);
  const rows: ListRow[] = games
    .filter((game) => !game.hidden)
    .map((g) => ({
      key: g.key,
      row: (
        <GameRow
          g={g}
          playing={playing}
          onStar={() => changeGame(g, { favorite: !g.favorite })}
          onHide={() => changeGame(g, { hidden: true })}
          onRemove={() => removeGame(g)}
        />
      ),
    }));
  // The switch is a row like the others. Somebody who has hidden everything therefore still sees
  // it, and not the text for having no games.
  if (hidden.length > 0) {
    const row = (
      <HiddenSwitch count={hidden.length} on={showsHidden} onPress={() => showHidden(!showsHidden)} />
    );
    // The leading space keeps this key apart from a game whose key is the same word.
    rows.push({ key: ' hidden', row });
  }
  // A game is either among the visible rows or among these, so its key occurs once. The switch
  // stays on after the last hidden game is shown again, and a game hidden later then appears here
  // at once.
  if (showsHidden) rows.push(...hidden.map((g) => ({ key: g.key, row: <HiddenGame g={g} /> })));

  // The list gets the hidden games too, so a cover among them brings up the credit even while they
  // are folded away. The visibility is undefined until the data is there.
  return (
    <Screen title="My games" scroll={false} contentStyle={styles.content}>
      <GamesList
        top={
          <View style={styles.top}>
            <Text size={13} tone="muted">
              {WHO}
            </Text>
            <Segmented
              label={WHO}
              options={MY_GAMES_VISIBILITY}
              value={data?.visibility}
              onChange={changeVisibility}
            />
            <Text size={13} tone="faint">
              Playtime counts while a game is detected on your computer.
            </Text>
          </View>
        }
        rows={rows}
        games={games}
        empty={
          data ? (
            <NothingListed text="Nothing yet. Play a game with Quivel open on your computer and it shows up here." />
          ) : problem ? (
            <NotLoaded title="Couldn't load your games" text={problem.message} onTryAgain={reload} />
          ) : (
            <Loading />
          )
        }
      />
    </Screen>
  );
}

/**
 * Whether it is on belongs to the screen, which needs it to add the rows. The switch only reports
 * a press.
 */
type SwitchProps = { count: number; on: boolean; onPress: () => void };

function HiddenSwitch({ count, on, onPress }: SwitchProps) {
  const { c } = useTheme();
  // The count stays the same whether the games are shown or not. Only the word for what a press
  // does changes, from "Show" to "Hide".
  const label = plural(count, 'hidden game');
  const action = on ? 'Hide' : 'Show';
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${label}. ${action} them`}
      aria-expanded={on}
      onPress={onPress}
      style={({ pressed }) => [styles.hidden, { borderColor: c.fieldLine }, pressed && styles.pressed]}
    >
      <Icon name="eyeOff" size={20} color={c.muted} />
      <Text tone="muted" style={styles.fill}>
        {label}
      </Text>
      <Text size={14} weight="bold" tone="accent">
        {action}
      </Text>
    </Pressable>
  );
}

/**
 * A hidden game offers nothing but to be shown again, so starring or removing it takes unhiding it
 * first. It can't be swiped, and its line gives the time played without what is being played now.
 */
function HiddenGame({ g }: { g: GameEntry }) {
  const { c } = useTheme();
  const { name, seconds, cover } = g;
  return (
    <View style={styles.row}>
      <View style={[styles.about, styles.dimmed]}>
        <GameTile name={name} size={46} radius={12} cover={cover} />
        <GameTexts name={name} line={`${hoursShort(seconds)} · only you see it`} />
      </View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`Unhide. Show ${name} again`}
        onPress={() => changeGame(g, { hidden: false })}
        style={({ pressed }) => [styles.unhide, { backgroundColor: c.surface }, pressed && styles.pressed]}
      >
        <Text size={14} weight="bold">
          Unhide
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * The dimming lies on the picture and texts alone, so that the Unhide button beside them doesn't
 * look disabled.
 */
const styles = StyleSheet.create({
  // The list goes on to the window's edge.
  content: { paddingBottom: 0 },
  top: { paddingHorizontal: 16, paddingBottom: 16, gap: 8 },
  hidden: {
    minHeight: 52,
    marginHorizontal: 16,
    marginBottom: 8,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 16,
  },
  fill: { flex: 1 },
  pressed: { opacity: 0.7 },
  row: {
    minHeight: 66,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    gap: 8,
    marginBottom: 8,
  },
  about: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 10 },
  dimmed: { opacity: 0.75 },
  unhide: { minHeight: 44, borderRadius: 22, paddingHorizontal: 16, justifyContent: 'center' },
});
