import type { Page } from '@playwright/test';

/**
 * How far the shared video is in a window, in seconds, read from its picture: the lowest squares of the film say the
 * tenths in binary. While it plays, `at` is the moment at which this tenth began to be seen.
 */
async function pictureClock(page: Page) {
  const player = page.frames().find((frame) => frame.url().endsWith('/watch/player'));
  if (!player) throw new Error('There is no player here.');
  return player.evaluate(async () => {
    const film = document.querySelector('video') as HTMLVideoElement;
    const canvas = new OffscreenCanvas(640, 360);
    const pen = canvas.getContext('2d', { willReadFrequently: true }) as OffscreenCanvasRenderingContext2D;
    const read = () => {
      pen.drawImage(film, 0, 0, 640, 360);
      let tenths = 0;
      for (let bit = 0; bit < 10; bit++) {
        const [red = 0] = pen.getImageData(616 - bit * 64, 344, 1, 1).data;
        if (red > 127) tenths += 2 ** bit;
      }
      return tenths / 10;
    };
    const before = read();
    let second = before;
    for (let frames = 0; !film.paused && second === before && frames < 60; frames++) {
      await new Promise(requestAnimationFrame);
      second = read();
    }
    return { second, at: Date.now(), plays: !film.paused };
  });
}

/** How many seconds two windows are apart. */
export async function apart(a: Page, b: Page) {
  const [one, other] = await Promise.all([a, b].map(pictureClock));
  if (!one || !other) return Number.NaN;
  const passed = one.plays ? (one.at - other.at) / 1000 : 0;
  return Math.abs(one.second - other.second - passed);
}
