import { facesInRow, heightInSight, stageSpace, videoSpace } from './stageSpace';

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
  ['a usual window', 1366, 768, 793, 151],
  ['a large one', 1920, 1080, 1348, 150],
  ['one with little room', 900, 700, 338, 140],
])('in %s, the tiles stand beside the video', (_, window, height, video, tile) => {
  const { available, gap, videoWidth, tileWidth } = videoSpace(window, height, 372);
  expect([videoWidth, tileWidth]).toEqual([video, tile]);
  expect(videoWidth + gap + tileWidth).toBeLessThanOrEqual(available);
});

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

test('in a wide window, faces are as upright as lets all be in sight', () => {
  const space = { columns: 4, tileWidth: 216, gap: 10 };
  const heights = [1, 8, 9, 40].map((faces) => Math.round(heightInSight(space, faces, 598)));
  expect(heights).toEqual([288, 288, 193, 122]);
});
