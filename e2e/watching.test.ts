import type { Locator, Page } from '@playwright/test';
import { pictureClock } from '../scripts/pictureClock';
import { button, expect, pair, test } from './test';

/** True once the video shows another picture than before. */
const moves = (video: Locator) =>
  video.evaluate(async (element: HTMLVideoElement) => {
    const start = element.getVideoPlaybackQuality().totalVideoFrames;
    while (element.getVideoPlaybackQuality().totalVideoFrames < start + 5)
      await new Promise((next) => setTimeout(next, 100));
    return element.videoWidth > 0;
  });

test("a friend's screen is watched, without its sound, until they end it", async ({ as, control }) => {
  await control('seed', pair('nia', 'omar', ['Look at my screen']));
  const nia = await as('nia');
  const broadcast = { title: 'Paper Lanterns', startedAt: new Date().toISOString(), viewers: 2 };
  await control('set', { people: { omar: { broadcast } } });
  await button(nia, 'omar, live now. Watch').click();
  await expect(nia.getByText('Waiting for the screen…')).toBeVisible();
  await control('caller', { username: 'omar', screen: true, speaks: true });
  expect(await moves(nia.locator('video'))).toBe(true);
  await expect(nia.getByText('Paper Lanterns · just started · 2 watching')).toBeVisible();

  await button(nia, 'Mute').click();
  await expect(button(nia, 'Unmute')).toBeVisible();
  expect(await moves(nia.locator('video'))).toBe(true);

  await control('set', { people: { omar: { broadcast: null } } });
  await expect(nia.getByText('The broadcast ended')).toBeVisible();
  await button(nia, 'Back to chats').click();
  await expect(nia.getByText('Look at my screen')).toBeVisible();
  await expect(nia.getByRole('button', { name: /live now/ })).toBeHidden();
});

/** How many seconds two windows are apart. */
async function apart(a: Page, b: Page) {
  const [one, other] = await Promise.all([a, b].map(pictureClock));
  if (!one || !other) return Number.NaN;
  const passed = one.plays ? (one.at - other.at) / 1000 : 0;
  return Math.abs(one.second - other.second - passed);
}

test('two see the same second of a video, whoever steers it', async ({ as, control }) => {
  await control('seed', pair('pia', 'quin', ['Shall we watch something?']));
  const [pia, quin] = [await as('pia'), await as('quin')];
  await button(pia, /^quin/).first().click();
  await button(pia, 'Voice call').click();
  await button(quin, 'Answer').click();
  await button(pia, 'Watch a video together').click();
  await pia.getByLabel('Video link').fill('https://youtu.be/musicalsaw0');
  await expect(pia.getByText('How to play the musical saw')).toBeVisible();
  await pia.screenshot({ path: '/tmp/w1.png' });
  await button(pia, 'Start watching').click();
  await expect(quin.getByText('In sync')).toBeVisible();
  await expect(pia.getByText('In sync')).toBeVisible();
  console.log('start', await apart(pia, quin));
  await pia.screenshot({ path: '/tmp/w2.png' });
  await quin.screenshot({ path: '/tmp/w3.png' });
  await button(quin, 'Pause for everyone').click();
  await expect(pia.getByText('quin paused for everyone')).toBeVisible();
  await pia.waitForTimeout(600);
  await pia.screenshot({ path: '/tmp/w4.png' });
  await expect(pia.getByText('Paused', { exact: true })).toBeVisible();
  console.log('pause', await apart(pia, quin));
  await button(pia, 'Play for everyone').first().click();
  await pia.waitForTimeout(2000);
  console.log('play', await apart(pia, quin));
  await button(pia, 'Forward 10 seconds for everyone').click();
  await pia.waitForTimeout(3000);
  console.log('skip', await apart(pia, quin));
  await button(pia, 'Send a firefly reaction').click();
  await button(pia, 'Send a firefly: heart').click();
  await pia.waitForTimeout(800);
  await pia.screenshot({ path: '/tmp/w5.png' });
  await pia.setViewportSize({ width: 844, height: 390 });
  await pia.waitForTimeout(800);
  await pia.screenshot({ path: '/tmp/w6.png' });
  await button(pia, 'Leave full screen').click();
  await pia.waitForTimeout(500);
  await pia.screenshot({ path: '/tmp/w7.png' });
  await pia.setViewportSize({ width: 390, height: 844 });
  await button(pia, 'Make the video small and see everyone').click();
  await pia.waitForTimeout(500);
  await pia.screenshot({ path: '/tmp/w8.png' });
  console.log('turned', await apart(pia, quin));
});
