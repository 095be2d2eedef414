/*
 * Knows a fixed list of games and turns names into the records that boards and play histories
 * keep. Everything goes through gameKey, so a typed name and a listed one meet if their keys are
 * equal. Games outside the list are still accepted, just without a cover.
 */
import type { CfxPreview, FoundGame, GameEntry } from '@/core/constellationRecords';
import type { BoardGame } from '@/core/records';
import { cutText, foldSpace } from '@/rules';
import { gameKey } from '@/rules/playedGames';
import type { Picture } from '../server/pictures';
import { gameCover } from '../world/drawings';

/** No database of games is asked: these invented ones are all there are. */
const GAMES: [name: string, year: number][] = [
  ['Paper Lanterns', 2024],
  ['Penguin Parliament', 2023],
  ['Moss & Metal', 2021],
  ['The Tidal Post Office', 2025],
  ['Chess for Two Cats', 2019],
  ['Nine Small Islands', 2022],
  ['Bakery at the End of Time', 2025],
  ['Deep Quiet', 2020],
  ['Kites Over Harrow', 2018],
  ['Goat Island', 2024],
];

/**
 * Each run of other characters becomes one dash, so a key "moss & metal" would give "moss-metal".
 */
const coverOf = (key: string) => key.replace(/[^a-z0-9]+/g, '-');

export const knownGames: FoundGame[] = GAMES.map(([name, year]) => {
  const key = gameKey(name);
  return { key, name, cover: coverOf(key), year };
});

export const gameCalled = (name: string) => knownGames.find(({ key }) => key === gameKey(name));

const NAME_MAX = 120;

/** A game on somebody's board: they may have typed one that nobody here has heard of. */
export function boardGame(typed: string): BoardGame | null {
  // A listed game brings its own spelling and cover. For any other the typed name is kept, with
  // its spaces folded and its length cut.
  const { key, name, cover } = gameCalled(typed) ?? {
    key: gameKey(typed),
    name: cutText(foldSpace(typed), NAME_MAX),
  };
  // No key means that nothing usable was typed, and callers drop the null.
  return key ? { key, name, ...(cover && { cover }) } : null;
}

export function coverPicture(cover: string): Picture | null {
  // Goes by the list, so a cover name from outside it gives null and nothing is drawn.
  const game = knownGames.find((one) => one.cover === cover);
  return game ? gameCover(game.name) : null;
}

/** Somebody's time with a game. */
export function played(name: string, hours: number, lastPlayedAt: string): GameEntry {
  // An unlisted game falls back to a key made from its name and a null cover. The name stays as
  // given, and 2.5 hours become 9000 seconds.
  const { key = gameKey(name), cover = null } = gameCalled(name) ?? {};
  return {
    key,
    name,
    cover,
    seconds: hours * 3600,
    favorite: false,
    hidden: false,
    lastPlayedAt,
    steam: false,
  };
}

/** Game servers whose join links lead somewhere. */
export const gameServers: Record<string, Omit<CfxPreview, 'code' | 'lookup' | 'found'>> = {
  harbor: { game: 'fivem', name: 'Harbour Nights | slow roleplay', players: 38, maxPlayers: 64 },
  prairie: { game: 'redm', name: 'Long Grass County', players: 12, maxPlayers: 48 },
};
