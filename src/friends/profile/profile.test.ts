/*
 * Checks the pure helpers behind a profile with tables of cases: how board tiles fall into rows,
 * how activities are worded, and which links count as stream or Steam pages. Nothing is rendered
 * and no server is asked.
 */
import type { ActivityItem, BoardTile } from '@/core/records';
import { isSteamPage, isStreamPage } from '../card/links';
import { activityLines } from './activityLines';
import { boardRows } from './boardRows';

const constellation = { id: 'c', name: 'Lantern Street', color: 'ember', iconVersion: null };
const note: BoardTile = { kind: 'note', text: 'Hello' };
const games: BoardTile = { kind: 'games', games: [] };
const into: BoardTile = { kind: 'into', tags: [] };
const playing: BoardTile = { kind: 'playing' };
/**
 * Plain objects inherit a property of this name, so the case fails if kinds are looked up without
 * an own-property check.
 */
const newer = { kind: 'constructor' } as unknown as BoardTile;

test.each([
  ['narrow ones in pairs', [note, note, playing], [[note, note], [playing]]],
  ['a wide one alone', [games, note, into], [[games], [note], [into]]],
  ['narrow ones that a wide one parts', [note, games, note], [[note], [games], [note]]],
  ['none of a kind that is newer than this client', [note, newer, note], [[note, note]]],
])('a board shows %s', (_, tiles, rows) => {
  expect(boardRows(tiles).map((row) => row.tiles)).toEqual(rows);
});

/**
 * Months count from 0, so this is noon on 25 March, local time.
 */
const NOW = new Date(2030, 2, 25, 12).getTime();
/**
 * Late in the evening on purpose: day 24 lies only 12.5 hours before `NOW` and must still read
 * 'yesterday', which shows that calendar days are counted.
 */
const at = (day: number) => new Date(2030, 2, day, 23, 30).toISOString();

test.each<[ActivityItem, string | undefined, string | undefined]>([
  [
    { kind: 'played', at: at(24), game: 'Chess', seconds: 10_800 },
    'Played Chess',
    '3 hours in all · yesterday',
  ],
  [{ kind: 'started', at: at(17), game: 'Chess' }, 'Started playing Chess', 'Mar 17 · new to their games'],
  [
    { kind: 'joined', at: at(20), constellation },
    'Joined Lantern Street',
    'Wednesday · a public constellation',
  ],
  [{ kind: 'won' as 'played', at: at(20), game: 'Chess' }, undefined, undefined],
])('activity %#', (item, title, line) => {
  // An unknown kind gives null, which the optional chaining turns into the two undefined values
  // expected.
  const lines = activityLines(item, NOW);
  expect([lines?.title, lines?.line]).toEqual([title, line]);
});

// The host has to match in full: what stands before an @ isn't the host, and a longer name that
// merely begins with the known one is another host.
test.each([
  [isStreamPage, 'https://www.twitch.tv/kofi', true],
  [isStreamPage, 'https://kick.com/kofi', true],
  [isStreamPage, 'http://www.twitch.tv/kofi', false],
  [isStreamPage, 'https://m.twitch.tv/kofi', false],
  [isStreamPage, 'https://kick.com@evil.example/', false],
  [isSteamPage, 'https://steamcommunity.com/id/theo', true],
  [isSteamPage, 'https://steamcommunity.com.evil.example/id/theo', false],
])('%p opens %s: %p', (opens, url, allowed) => {
  expect(opens(url)).toBe(allowed);
});
