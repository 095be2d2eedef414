/*
 * Takes two people through a shared video in a call and measures after each action how far their
 * pictures are apart. The steps build on each other: the call must stand before the video starts,
 * and the video must play before somebody can pause, skip or drop out. After each action `tell`
 * lets the players settle and reports a median of five readings.
 */
import type { Page } from '@playwright/test';
import { apart } from '../pictureClock';
import { type Bench, chatRow, PHONE, say } from './app';
import { medianOf } from './measuring';

/** How far two windows are apart that show the same video, by the clock in its picture. */
export async function measureWatching({ control, newPage }: Bench) {
  const [reader, friend] = [await newPage(), await newPage(PHONE, 'short')];
  const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
  const tell = async (when: string, aim = 'at most 0.3 s') => {
    // A player that skips is back in step within a second or two.
    await reader.waitForTimeout(2500);
    const seconds = await medianOf(5, () => apart(reader, friend));
    say(`Windows of a shared video apart, ${when}`, `${seconds.toFixed(2)} s`, aim);
  };
  await Promise.all([reader.goto('/'), friend.goto('/')]);
  await chatRow(reader, 'Short').click();
  await press(reader, 'Voice call');
  await press(friend, 'Answer');
  await press(reader, 'Watch a video together');
  await reader.getByLabel('Video link').fill('https://youtu.be/lighthouse1');
  await press(reader, 'Start watching');
  // Both players must be in step first, or the reading would include their loading.
  for (const page of [reader, friend]) await page.getByText('In sync').waitFor();
  await tell('as it begins', 'at most 1.2 s');
  await press(friend, 'Pause for everyone');
  await tell('paused');
  await press(reader, 'Play for everyone');
  await tell('playing again');
  await press(friend, 'Forward 10 seconds for everyone');
  await tell('after a skip');

  await friend.context().setOffline(true);
  await control('cut', { username: 'short' });
  // The friend is offline now and has to catch up with this jump after coming back.
  await press(reader, 'Back 10 seconds for everyone');
  await reader.waitForTimeout(5000);
  await friend.context().setOffline(false);
  // This notice shows that the missed jump has arrived, so the reading can't come from before it.
  await friend.getByText('reader went back 10 seconds').waitFor();
  await tell('after a lost network');

  await press(friend, 'Back to chat, call keeps going');
  await friend.getByRole('button', { name: /^Call with / }).click();
  await friend.getByText('In sync').waitFor();
  await tell('joined late', 'at most 1.2 s');
  await press(reader, 'Hang up');
  for (const page of [reader, friend]) await page.context().close();
}
