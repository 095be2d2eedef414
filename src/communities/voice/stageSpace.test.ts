import { stageSpace } from './stageSpace';

test.each([
  ['a phone', 390, 0, 2, 179],
  ['a phone on its side', 844, 0, 2, 296],
  ['a wide window', 1400, 340, 4, 217],
  ['one with little room', 800, 380, 2, 185],
])('on %s, tiles fill the rows', (_, window, beside, columns, width) => {
  const { tileWidth, gap, edge } = stageSpace(window, beside);
  expect(tileWidth).toBe(width);
  const row = Math.min(window - beside - 2 * edge, beside > 0 ? 900 : 600);
  expect(Math.floor((row + gap) / (tileWidth + gap))).toBe(columns);
});
