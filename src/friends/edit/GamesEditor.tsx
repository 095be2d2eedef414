/*
 * Lets favourite games be chosen from three sources: games already played, a search in a games
 * database, and whatever name is typed. The typed text filters the first, drives the second after
 * a pause, and offers the third when neither list knows the name. Only names are kept while
 * choosing; covers are looked up again when Done builds the tile. Names are matched with
 * isSameName throughout.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { cx } from '@/core/api';
import type { FoundGame } from '@/core/constellationRecords';
import { isSame } from '@/core/keepSame';
import type { BoardGame } from '@/core/records';
import { useServer } from '@/core/serverData';
import { cutText, foldSpace } from '@/rules';
import { BOARD_GAMES_MAX } from '@/rules/profiles';
import { Field, Spinner, Text, TextButton } from '@/ui/controls';
import { GameArt } from '../profile/GameArt';
import { IgdbCredit } from '../profile/IgdbCredit';
import type { EditorProps } from './EditBoard';
import { EditorFrame } from './EditorFrame';
import { isSameName } from './isSameName';
import { RemovableChips } from './RemovableChips';
import { Row } from './Row';

const NAME_MAX = 80;
const MINE_SHOWN = 8;
const FOUND_SHOWN = 6;

/**
 * The least that played, found and stored games have in common, so that one row and one cover
 * search serve them all.
 */
type Game = { name: string; cover?: string | null };

const isIn = (games: readonly Game[], name: string) => games.some((game) => isSameName(game.name, name));

export function GamesEditor({ tile, onDone }: EditorProps<'games'>) {
  // Worked out anew on each render, but useState takes only the first value. Later it serves as
  // the measure for unsaved changes.
  const before = tile?.games.map(({ name }) => name) ?? [];
  const [chosen, setChosen] = useState(before);
  const [typed, setTyped] = useState('');
  const played = useServer(['games', 'for a board'], cx.myGames);
  // The query is lower-cased for filtering and searching, while name keeps its capitals because it
  // is what gets added.
  const query = typed.trim().toLowerCase();
  const name = cutText(foldSpace(typed), NAME_MAX);
  const { games: found, available } = useFoundGames(query);

  const mine = played.data?.games.filter(({ hidden }) => !hidden) ?? [];
  // An empty query is part of every name, so the first eight played games show before anything is
  // typed.
  const myRows = mine.filter((game) => game.name.toLowerCase().includes(query)).slice(0, MINE_SHOWN);
  // Compared with the rows on screen, not with all played games: a match that fell beyond the
  // eighth row can still turn up here.
  const foundRows = found.filter((game) => !isIn(myRows, game.name)).slice(0, FOUND_SHOWN);
  // Compared with the whole lists instead, so a name that was merely cut from the rows isn't
  // offered as a new one.
  const isUnknown = name !== '' && !isIn(mine, name) && !isIn(found, name);

  // Serves both rows and chips. If filtering made the list shorter, the name was chosen and is now
  // gone; otherwise it is added at the end. With the list full, pressing another game does
  // nothing.
  const toggle = (name: string) => {
    const others = chosen.filter((other) => !isSameName(other, name));
    if (others.length < chosen.length) setChosen(others);
    else if (chosen.length < BOARD_GAMES_MAX) setChosen([...chosen, name]);
  };
  const finish = () => {
    // The order decides whose cover wins: played, then found, then the tile's own. The last keeps
    // the cover of a game chosen earlier that is in neither list now. Entries without a cover are
    // passed over, so a later source can still supply one.
    const known: Game[] = [...mine, ...found, ...(tile?.games ?? [])];
    const games = chosen.map((name): BoardGame => {
      const cover = known.find((game) => game.cover && isSameName(game.name, name))?.cover;
      return { key: name.toLowerCase(), name, ...(cover && { cover }) };
    });
    onDone({ kind: 'games', games });
  };
  // The key falls back from an explicit one to the title to the name. Found rows need the explicit
  // one, with their position in it, because names can repeat there.
  const rowOf = (game: Game, sub?: string, title?: string, key?: string) => (
    <Row
      key={key ?? title ?? game.name}
      left={<GameArt name={game.name} cover={game.cover} width={30} radius={5} />}
      title={title ?? game.name}
      sub={sub}
      selected={chosen.some((other) => isSameName(other, game.name))}
      onPress={() => toggle(game.name)}
    />
  );

  return (
    <EditorFrame
      title="Favorite games"
      ok={chosen.length > 0}
      unsaved={!isSame(chosen, before)}
      onDone={finish}
    >
      <Field
        label="Find a game"
        value={typed}
        onChangeText={setTyped}
        autoFocus
        placeholder="Type a game’s name"
        returnKeyType="search"
      />
      <RemovableChips texts={chosen} onRemove={toggle} />
      {!played.data && !played.problem && <Spinner />}
      <View>
        {isUnknown && rowOf({ name }, undefined, `Add “${name}”`)}
        {myRows.map((game) => rowOf(game, 'Played on Quivel'))}
        {/* Several games can have one name. */}
        {foundRows.map((game, at) =>
          rowOf(game, game.year ? String(game.year) : undefined, game.name, `${at} ${game.name}`),
        )}
      </View>
      {!played.data && played.problem && (
        <View>
          <Text size={14} tone="muted">
            The games you’ve played couldn’t be loaded. {played.problem.message}
          </Text>
          <TextButton label="Try again" onPress={played.reload} />
        </View>
      )}
      <Text size={13} tone="muted">
        Up to {BOARD_GAMES_MAX}. Games you’ve played on Quivel come first, or type any game.
      </Text>
      {available && <IgdbCredit />}
    </EditorFrame>
  );
}

/**
 * Counted from the last change: letters typed 100 ms apart lead to one request, 300 ms after the
 * last of them.
 */
const SEARCH_AFTER_MS = 300;
const QUERY_MIN = 2;

/** What the database of games has. The last answer stays until the next one comes. */
function useFoundGames(query: string) {
  const [found, setFound] = useState<{ games: FoundGame[]; available: boolean }>({
    games: [],
    available: false,
  });
  useEffect(() => {
    if (query.length < QUERY_MIN) {
      // Too short to search. The games go, but available stays as last heard, so the credit
      // doesn't flicker while someone types anew.
      setFound(({ available }) => ({ games: [], available }));
      return;
    }
    // Clearing the timer can't stop a request already sent, so this flag keeps a slow answer to an
    // older query from replacing a newer one. A failed answer changes nothing.
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const result = await cx.searchGames(query);
      if (result.ok && isCurrent) setFound(result.data);
    }, SEARCH_AFTER_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [query]);
  return found;
}
