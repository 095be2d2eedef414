/*
 * Checks the frames worked out from stored sizes, with missing and zero ones among them.
 */
import { photoFrame, stickerSize, videoFrame } from './sizes';

// The very tall one has a ratio of 1/3, raised to 0.6 for the width: 144. Its height, 144 / (1/3)
// = 432, is cut to 320.
test.each([
  ['lying', { width: 4000, height: 3000 }, 240, 180],
  ['upright', { width: 3000, height: 4000 }, 180, 240],
  ['very tall, cropped', { width: 1000, height: 3000 }, 144, 320],
  ['a strip, never too low to be tapped', { width: 10_000, height: 10 }, 240, 44],
  ['without a size', {}, 240, 180],
  ['with a size of nothing', { width: 0, height: 900 }, 240, 180],
])('a photo keeps its place before it is there: %s', (_, photo, width, height) => {
  expect(photoFrame(photo)).toEqual({ width, height });
});

// 240 * 0.56 is compared loosely because of rounding. Stickers shrink to 150 but never grow, so 90
// × 30 stays.
test('so do a video and a sticker', () => {
  const video = (width: number, height: number) => videoFrame({ video: { width, height, durationMs: 1 } });
  expect(video(1920, 1080)).toEqual({ width: 240, height: 135 });
  expect(video(0, 0)).toEqual({ width: 240, height: 135 });
  expect(video(400, 2000).width).toBeCloseTo(134.4);
  expect(stickerSize({ width: 600, height: 300 })).toEqual({ width: 150, height: 75 });
  expect(stickerSize({ width: 90, height: 30 })).toEqual({ width: 90, height: 30 });
  expect(stickerSize({})).toEqual({ width: 150, height: 150 });
});
