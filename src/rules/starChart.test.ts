/*
 * Pins exact positions for fixed ids, so a change to the hash, the generator or the order of its
 * draws shows up as moved stars. It also covers how a sky sets the number of stars and their
 * looks.
 */
import { starChartFor } from './starChart';

const positions = (id: string, sky?: Parameters<typeof starChartFor>[1]) =>
  starChartFor(id, sky).stars.map(({ x, y }) => [x, y]);

test('the id alone places the stars', () => {
  const chart = starChartFor('');
  expect(chart).toEqual({
    stars: [
      { x: 0.163, y: 0.692, big: true, bright: false },
      { x: 0.323, y: 0.719, big: false, bright: false },
      { x: 0.456, y: 0.791, big: false, bright: false },
      { x: 0.637, y: 0.766, big: false, bright: false },
      { x: 0.841, y: 0.461, big: false, bright: false },
    ],
    links: [
      [0, 1],
      [1, 2],
      [2, 3],
      [3, 4],
    ],
  });
  // An empty sky counts as none, so the number of stars is still drawn from the id.
  expect(starChartFor('', [])).toEqual(chart);
  expect(positions('abc')).toEqual([
    [0.18, 0.151],
    [0.372, 0.654],
    [0.497, 0.783],
    [0.68, 0.655],
    [0.824, 0.371],
  ]);
});

test('the sky says how many stars there are and how they look', () => {
  const looks = (sky: Parameters<typeof starChartFor>[1]) =>
    starChartFor('abc', sky).stars.map(({ big, bright }) => `${big ? 'big' : ''}${bright ? 'bright' : ''}`);
  expect(looks([{ chatting: true, voice: 0, news: false }, { voice: 2 }, { news: true }])).toEqual([
    'big',
    'big',
    'bright',
  ]);
  expect(looks([{ news: true }])).toEqual(['bright', '', '']);
  expect(looks(Array(8).fill({}))).toHaveLength(7);
  // One entry still gives three stars. No draw is spent on the count here, so the positions differ
  // from those of 'abc' without a sky.
  expect(positions('abc', [{}])).toEqual([
    [0.223, 0.612],
    [0.417, 0.78],
    [0.817, 0.482],
  ]);
});
