/*
 * Checks the order, rounding and wording that games.ts gives to played games. Times are measured
 * from the fixed NOW, so "3 days ago" doesn't depend on when the tests run.
 */
import type { GameEntry } from '@/core/constellationRecords';
import { gameInitials, gameLine, hoursShort, lastPlayed, sortGames } from './games';

const NOW = Date.parse('2030-03-25T12:00:00Z');
const DAY = 86_400_000;

const game = (name: string, seconds: number, more?: Partial<GameEntry>): GameEntry => ({
  key: name.toLowerCase(),
  name,
  seconds,
  favorite: false,
  hidden: false,
  lastPlayedAt: null,
  steam: false,
  ...more,
});

test('favourites come first, then what was played most', () => {
  const games = [game('A', 100, { favorite: true }), game('B', 9000), game('C', 50, { favorite: true })];
  expect(sortGames(games).map(({ name }) => name)).toEqual(['A', 'C', 'B']);
});

// No playtime is raised to one minute, minutes are cut off and hours are rounded: 3599 stays at 59
// m, while 5400 is 1.5 hours and becomes 2 h.
test.each([
  [0, '1 m'],
  [3599, '59 m'],
  [3600, '1 h'],
  [5400, '2 h'],
])('%i seconds are %s', (seconds, text) => {
  expect(hoursShort(seconds)).toBe(text);
});

// Ten days lie between 7 and 14, hence "last week". ' CHESS' has to match the key 'chess', and
// then wins over the date.
test.each([
  ['3 days ago', 3, 'Go', '3 days ago'],
  ['ten days ago', 10, null, 'last week'],
  ['twenty days ago', 20, null, 'Mar 5'],
  ['while it runs, however its name is written', 3, ' CHESS', 'playing now'],
])('a game last played %s', (_, days, playing, text) => {
  const lastPlayedAt = new Date(NOW - days * DAY).toISOString();
  expect(lastPlayed({ key: 'chess', lastPlayedAt }, playing, NOW)).toBe(text);
});

test('a game that was never played says nothing of when', () => {
  expect(gameLine(game('Chess', 7200, { steam: true }), null, NOW)).toBe('2 h · Steam');
});

test.each([
  ['Sky-Runner 2', 'SR'],
  ['Chess', 'CH'],
  ['🎲 / 🎲', '?'],
  ['', '?'],
])('the initials of "%s"', (name, initials) => {
  expect(gameInitials(name)).toBe(initials);
});
