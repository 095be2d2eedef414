import type { Locator } from '@playwright/test';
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
