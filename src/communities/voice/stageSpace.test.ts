import { stageSpace, videoSpace } from './stageSpace';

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

test.each([
  ['a usual window', 1366, 768, 761, 183],
  ['a large one', 1920, 1080, 1316, 182],
  ['one with little room', 900, 700, 338, 140],
])('in %s, the tiles stand beside the video', (_, window, height, video, tile) => {
  const { available, gap, videoWidth, tileWidth } = videoSpace(window, height, 372);
  expect([videoWidth, tileWidth]).toEqual([video, tile]);
  expect(videoWidth + gap + tileWidth).toBeLessThanOrEqual(available);
});
