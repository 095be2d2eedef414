/*
 * Checks GIFs and stickers in chats between two seeded people: searching, sending, making and
 * deleting them. Where the outcome depends on which answer comes first, `control` holds one back
 * under a name, and the test releases it once the step that should overtake it is done. Without
 * the holds, the late answers that these tests are about would come only by chance.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { button, expect, field, message, pair, type Seeded, test } from './test';

async function openGifs(page: Page) {
  await button(page, 'Add photos or files').click();
  await button(page, 'GIF or sticker').click();
}

async function reply(page: Page, text: string) {
  await message(page, text).click({ button: 'right' });
  await button(page, 'Reply').click();
}

test('a search shows its own GIFs, however late an older answer comes; a sent one ends only its own reply', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('gil', 'hedy', ['One', 'Two']));
  const path = `/chat/${chats.chat}`;
  const [gil, hedy] = [await as('gil', { path }), await as('hedy', { path })];
  await reply(hedy, 'One');
  await openGifs(hedy);
  await expect(button(hedy, 'Send GIF: 🎉 Party')).toBeVisible();

  await control('answer', { method: 'GET', path: '/gifs/search', hold: 'cat' });
  const search = hedy.getByRole('textbox', { name: 'Search GIFs' });
  // Set up before typing, since the request could otherwise be missed, and awaited before "duck"
  // is typed. If "cat" were replaced before it had been asked for, there would be no older answer
  // to come late.
  const asked = hedy.waitForRequest(/search\?q=cat/);
  await search.fill('cat');
  await asked;
  await search.fill('duck');
  await expect(button(hedy, 'Send GIF: 🎉 Party')).toBeHidden();
  const late = hedy.waitForResponse(/search\?q=cat/);
  await control('release', { hold: 'cat' });
  await late;

  await control('answer', { method: 'POST', path: '/conversations/*/messages', hold: 'gif' });
  await button(hedy, 'Send GIF: 🦆 Duck').click();
  // The GIF is still unanswered when this second reply begins. Once released, it has to quote
  // "One" and leave the reply to "Two" open.
  await reply(hedy, 'Two');
  await control('release', { hold: 'gif' });
  for (const page of [gil, hedy]) {
    const sent = message(page, 'GIF');
    await expect(sent.getByRole('button', { name: /^Reply to / })).toContainText('One');
    await expect(sent.getByLabel('GIF: 🦆 Duck')).toBeVisible();
  }
  await expect(hedy.getByText('Replying to ')).toBeVisible();
});

test('a photo becomes a sticker, which is sent; one whose deletion is refused comes back', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('ivo', 'jule'));
  const path = `/chat/${chats.chat}`;
  const [ivo, jule] = [await as('ivo', { path }), await as('jule', { path })];
  const stickers = button(ivo, 'Send sticker');

  // Made before the collection is there.
  await control('answer', { method: 'GET', path: '/stickers', hold: 'list' });
  await openGifs(ivo);
  await ivo.getByRole('tab', { name: 'My stickers' }).click();
  // The wait has to exist before the click that opens the chooser, and can be awaited only after
  // it.
  const chooser = ivo.waitForEvent('filechooser');
  await button(ivo, 'Make a sticker').click();
  await (await chooser).setFiles({
    name: 'sea.png',
    mimeType: 'image/png',
    buffer: readFileSync('assets/icon.png'),
  });
  await expect(stickers).toHaveCount(1);
  // The count is checked on both sides of this release: the list that arrives may neither drop the
  // new sticker nor show it twice.
  await control('release', { hold: 'list' });
  await expect(stickers).toHaveCount(1);

  await control('answer', {
    method: 'DELETE',
    path: '/stickers/*',
    status: 500,
    body: { message: 'Not today.' },
  });
  await stickers.click({ button: 'right' });
  await button(ivo, 'Delete').click();
  await expect(ivo.getByText('Not today.')).toBeVisible();
  await button(ivo, 'OK').click();
  await stickers.click();
  for (const page of [ivo, jule]) await expect(page.getByRole('img', { name: 'Sticker' })).toBeVisible();
});

test('whoever has scrolled up a little sees what they send, be it text or a GIF', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('kit', 'lars', 60));
  const kit = await as('kit', { path: `/chat/${chats.chat}` });
  const newest = message(kit, 'Message 60');
  // The last check proves that the newest message really left the view. Without it, the test could
  // pass with no scrolling at all.
  const scrollUp = async () => {
    await kit.getByTestId('messages').hover();
    await kit.mouse.wheel(0, -250);
    await expect(newest).not.toBeInViewport();
  };
  await expect(newest).toBeInViewport();
  await scrollUp();
  await field(kit).fill('Hello');
  await button(kit, 'Send').click();
  // `ratio: 1` asks for the whole message; by default a visible edge would do.
  await expect(message(kit, 'Hello')).toBeInViewport({ ratio: 1 });
  await scrollUp();
  await openGifs(kit);
  await button(kit, 'Send GIF: 👋 Hello wave').click();
  await expect(kit.getByLabel('GIF: 👋 Hello wave')).toBeInViewport({ ratio: 1 });
});
