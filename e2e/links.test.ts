/*
 * Follows links from the message that holds them to what the reader sees: a preview that the
 * sender can take away, a card for a game server, and plain text whose direction has been turned.
 * Each test seeds a chat for two people and opens it by the id in `chats.chat`. What `control`
 * answers and what `calls` counts is set up before the reader's page opens, since the page may
 * fetch as soon as it draws the messages.
 */
import type { Page } from '@playwright/test';
import { button, expect, message, pair, type Seeded, test } from './test';

test('the sender takes the preview of a link away, for everybody', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('kaja', 'lou'));
  const path = `/chat/${chats.chat}`;
  const [kaja, lou] = [await as('kaja', { path }), await as('lou', { path })];
  await kaja.getByRole('textbox', { name: 'Message lou' }).fill('Wow https://shore.example/anemones');
  await button(kaja, 'Send').click();
  const preview = lou.getByRole('link', { name: /^Anemones, .*, Shore Notes. Open link$/ });
  // lou has to have the preview first, or finding it hidden at the end would prove nothing.
  await expect(preview).toHaveAttribute('href', 'https://shore.example/anemones');

  // On the link itself the browser's own menu opens.
  const hold = (page: Page) => message(page, 'Wow .*').click({ button: 'right', position: { x: 20, y: 16 } });
  await hold(lou);
  await expect(button(lou, 'Report message')).toBeVisible();
  // Checked after `Report message` is there: before the menu opens, this would pass for the wrong
  // reason.
  await expect(button(lou, 'Remove link preview')).toBeHidden();
  await hold(kaja);
  await button(kaja, 'Remove link preview').click();
  await expect(preview).toBeHidden();
});

test('a link to a game server shows who plays there; each server is looked up once', async ({
  as,
  calls,
  control,
}) => {
  // `harbor` stands twice, so four messages name three servers: two cards show its players, but
  // three look-ups have to do.
  const codes = ['harbor', 'nobody', 'secret', 'harbor'];
  const { chats } = await control<Seeded>(
    'seed',
    pair(
      'mika',
      'noor',
      codes.map((code) => `Join cfx.re/join/${code}`),
    ),
  );
  await control('answer', { method: 'GET', path: '/games/cfx/secret', status: 500, times: 9 });
  const lookUps = await calls(/^\/games\/cfx/);
  const noor = await as('noor', { path: `/chat/${chats.chat}` });
  const open = (code: string) => noor.getByRole('link', { name: `Open cfx.re/join/${code}` });
  await expect(noor.getByText('38 / 64 playing')).toHaveCount(2);
  await expect(open('harbor').first()).toHaveAttribute('href', 'https://cfx.re/join/harbor');
  await expect(noor.getByText('Not online right now')).toBeVisible();
  await expect(open('nobody')).toBeHidden();
  await expect(noor.getByText('Join from your computer')).toBeVisible();
  // A failed look-up still leaves a link to try, unlike a server that is known to be offline.
  await expect(open('secret')).toBeVisible();
  expect(await lookUps()).toHaveLength(3);
});

test('a link reads as the site that it opens, however the text around it is turned', async ({
  as,
  control,
}) => {
  const turned = '\u202Ehttps://a.example/moc.knab//:sptth';
  const { chats } = await control<Seeded>('seed', pair('olga', 'pim', [turned, `x${turned}`]));
  const pim = await as('pim', { path: `/chat/${chats.chat}` });
  const links = pim.locator('a[href^="https://a.example"]');
  await expect(links).toHaveCount(2);
  // Runs inside the browser, so it can't use variables of the test. It measures where single
  // letters are drawn: the real site has to begin further left than the turned text, as it does in
  // the string.
  const read = (link: HTMLElement) => {
    const letters = document.createRange();
    const left = (at: number) => {
      letters.setStart(link.firstChild as Node, at);
      letters.setEnd(link.firstChild as Node, at + 1);
      return letters.getBoundingClientRect().left;
    };
    const text = link.textContent;
    return left(text.indexOf('a.example')) < left(text.indexOf('moc.knab'));
  };
  expect(await Promise.all((await links.all()).map((link) => link.evaluate(read)))).toEqual([true, true]);
  await button(pim, 'Search this chat').click();
  await pim.keyboard.insertText('a.example');
  // The pattern has no place for the turning character between `x` and `https`, so the result's
  // name has to come without it.
  await expect(button(pim, /: x?https:..a\.example.moc\.knab..:sptth\. Jump to message$/)).toHaveCount(2);
});
