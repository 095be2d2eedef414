/*
 * Lets the reader call the friend twice in a row, each in a page of their own. The ring is timed
 * from the press to the friend's Answer button, and the sound from the answer until the friend has
 * received more bytes than before it. A call has to be gone at the other end before the next
 * begins.
 */
import { listen, received } from '../../e2e/sound';
import { type Bench, chatRow, PHONE, say } from './app';

/** How long a call takes to ring at the other end, and to be heard there once it's answered. */
export async function measureCalling({ newPage }: Bench) {
  const [reader, friend] = [await newPage(), await newPage(PHONE, 'short')];
  const button = (page: typeof reader, name: string) =>
    page.getByRole('button', { name, exact: true }).last();
  await Promise.all([reader.goto('/'), friend.goto('/')]);
  await chatRow(reader, 'Short').click();
  for (const page of [reader, friend]) await listen(page);
  // The code for calls comes with the first one.
  for (const which of ['The first call', 'The next one']) {
    // Waits until the button can be pressed, without pressing it, so that this wait isn't in the
    // figure.
    await button(reader, 'Voice call').click({ trial: true });
    const pressed = performance.now();
    await button(reader, 'Voice call').click();
    await button(friend, 'Answer').waitFor();
    say(`${which} rings at the other end`, `${Math.round(performance.now() - pressed)} ms`);
    const before = await received(friend, 'bytesReceived');
    const answered = performance.now();
    await button(friend, 'Answer').click();
    while ((await received(friend, 'bytesReceived')) <= before) await friend.waitForTimeout(10);
    say('  from the answer to the first sound', `${Math.round(performance.now() - answered)} ms`);
    await button(reader, 'Hang up').click();
    await button(friend, 'Hang up').waitFor({ state: 'detached' });
    await reader.waitForTimeout(1000);
  }
  for (const page of [reader, friend]) await page.context().close();
}
