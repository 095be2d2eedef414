/*
 * Checks the stage's arithmetic with plain numbers, without rendering anything or calling the hook
 * that combines these sizes. Most tables name a window by its width or height and what stands
 * beside it, and compare whole pixels. The tests for phones feed the result of one function into
 * the next, as the hook does.
 */
import { facesInRow, heightInSight, lowTiles, stageSpace, videoSpace } from './stageSpace';

// At 1400 with 340 beside, 1020 is left, the row stops at 900, and four tiles with three gaps of
// 10 get 217 each.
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

// At 800 by 480, 378 is left for both. The video keeps its least width of 270 and the tile gets
// the other 108, less than its usual 140.
test.each([
  ['a usual window', 1366, 768, 798, 146],
  ['a large one', 1920, 1080, 1353, 145],
  ['one with little room', 900, 700, 338, 140],
  ['a low one, so that what steers the video has room', 800, 480, 270, 108],
])('in %s, the tiles stand beside the video', (_, window, height, video, tile) => {
  const { available, gap, videoWidth, tileWidth } = videoSpace(window, height, 372);
  expect([videoWidth, tileWidth]).toEqual([video, tile]);
  expect(videoWidth + gap + tileWidth).toBeLessThanOrEqual(available);
});

// The first is higher than wide. The second leaves 8 beside the narrowest video, too little for a
// tile, so two columns share the whole width.
test.each([
  ['a tablet held upright', 800, 1192],
  ['a small window', 700, 480],
])('on %s, they stand below it', (_, window, height) => {
  const { isAside, tileWidth, available, gap } = videoSpace(window, height, 372);
  expect([isAside, 2 * tileWidth + gap]).toEqual([false, available]);
});

// The last number is what is taken up above the tiles. Six at 390 make two rows of three, 116
// wide: 275 + 2 * (154.7 + 8) is about 600, under 739.
test.each([
  ['six beside a shared screen', 390, 844, 6, 'screen', 275],
  ['six on a small phone', 360, 728, 6, 'screen', 255],
  ['four below a video', 390, 844, 4, 'video', 460],
  ['four on a small phone', 360, 728, 4, 'video', 440],
] as const)('on a phone, %s are all in sight', (_, width, height, faces, shown, above) => {
  const space = stageSpace(width, 0, facesInRow(faces, shown));
  const rows = Math.ceil(faces / space.columns);
  expect(above + rows * (space.tileWidth * (4 / 3) + space.gap)).toBeLessThan(height - 105);
});

// Nine make three rows: 608 / 3 - 10 is 193. Forty would get 51 each, so the lowest shape, 216 * 9
// / 16, holds instead.
test('in a wide window, faces are as upright as lets all be in sight', () => {
  const space = { columns: 4, tileWidth: 216, gap: 10 };
  const heights = [1, 8, 9, 40].map((faces) => Math.round(heightInSight(space, faces, 598)));
  expect(heights).toEqual([288, 288, 193, 122]);
});

// At 360 by 728, 179 is left, so two rows get 85.5 each. Three would get 54, below 0.45 of the
// width, so they keep their usual 92 and scroll.
test.each([
  ['two rows fit', 390, 844, 4, 101],
  ['two rows fit once they are lower', 360, 728, 4, 86],
  ['two rows fit between the bars of a phone', 360, 712, 4, 78],
  ['three rows never fit', 360, 728, 5, 92],
])('below a video, without cameras, %s', (_, width, height, faces, tile) => {
  const space = stageSpace(width, 0);
  expect(Math.round(lowTiles(space, faces, height - 360 - space.screenHeight))).toBe(tile);
});
