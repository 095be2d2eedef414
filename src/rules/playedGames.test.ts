/*
 * Pins the texts, initials, colours and keys derived from a played game, mostly at the values
 * where the wording or rounding changes, such as 59 and 60 minutes or 3599 and 3600 seconds.
 */
import { gameInitials, gameKey, gameTileColor, playingFor, playtimeLabel } from './playedGames';

const MINUTE = 60_000;
const START = '2030-05-01T12:00:00Z';

test.each([
  [-5, '1 min'],
  [0, '1 min'],
  [59.9, '59 min'],
  [60, '1 h'],
  [61, '1 h 1 min'],
  [599, '9 h 59 min'],
  [630, '10 h'],
])('playing for %d minutes', (minutes, text) => {
  // The minutes are added to START to make the current time, so -5 stands for a clock that runs
  // behind the start.
  expect(playingFor(START, Date.parse(START) + minutes * MINUTE)).toBe(text);
});

test.each([
  ['Rocket League', 'RL'],
  ['Minecraft', 'MIN'],
  ['a:b', 'AB'],
  ['one two: three four', 'OTT'],
  ['ab😀', 'AB'],
  [' : ', '?'],
])('the initials of %j', (name, expected) => {
  expect(gameInitials(name)).toBe(expected);
});

test('a game has the same colour on every client', () => {
  // The name is lowercased before its colour is picked, so "abc" and "ABC" agree. Reordering or
  // extending the palette changes these values.
  expect(['abc', 'ABC', ''].map(gameTileColor)).toEqual(['#b8430a', '#b8430a', '#1d4fa0']);
});

test.each([
  ['Game™ Two', 'gametm two'],
  [' Game®\n Two ©', 'game two'],
  ['x'.repeat(130), 'x'.repeat(120)],
])('the key of %j', (name, key) => {
  expect(gameKey(name)).toBe(key);
});

test.each([
  [59, 'Under a minute'],
  [119, '1 minute'],
  [3599, '59 minutes'],
  [3600, '1 hour'],
  [3780, '1.1 hours'],
  [5400, '1.5 hours'],
  [35999, '10 hours'],
  [37620, '11 hours'],
])('%i seconds of play', (seconds, label) => {
  expect(playtimeLabel(seconds)).toBe(label);
});
