/*
 * Checks that nothing of one user is left when another logs in on the same page, and that
 * addresses don't open what isn't there for somebody. The first test never reloads, so whatever
 * the app still holds in memory would show up in the next session.
 */
import { button, expect, message, pair, type Seeded, test } from './test';

test('what one user leaves open, chosen or used is gone for the next', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('vera', 'yann', ['Hello']));
  const page = await as('vera', { path: `/chat/${chats.chat}` });
  await button(page, 'Emoji').click();
  await page.getByLabel('Search emoji').fill('lemon');
  await button(page, 'lemon').click();
  const pickers = [];
  for (const from of ['Photos & videos', 'File']) {
    // Waited for before the clicks, or the event could be missed. The choosers stay unanswered
    // until the next user is in.
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Add photos or files').click();
    await button(page, from).click();
    pickers.push(await chooser);
  }
  await message(page, 'Hello').click({ button: 'right' });
  await expect(button(page, 'Reply')).toBeVisible();

  // Prepared before the cut: on connecting again the app asks for the chats and meets the 401.
  await control('answer', { method: 'GET', path: '/conversations', status: 401 });
  await control('cut', { username: 'vera' });
  await expect(page.getByRole('heading', { name: 'Welcome back!' })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await page.getByLabel('Username or email').fill('maya');
  await page.getByLabel('Password', { exact: true }).fill('starlight1');
  await page.keyboard.press('Enter');
  await expect(button(page, /^Priya Raman/)).toBeVisible();
  for (const picker of pickers) await picker.setFiles('assets/icon.png');
  await button(page, /^Priya Raman/).click();
  await expect(page.getByRole('textbox', { name: /^Message / })).toHaveValue('');
  await button(page, 'Emoji').click();
  await expect(page.getByLabel('Search emoji')).toBeVisible();
  // A search for 'lemon' left over would hide this one.
  await expect(button(page, 'grinning face')).toBeVisible();
  await expect(button(page, '🍋')).toBeHidden();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('an address leads nobody where there is nothing for them', async ({ as, control }) => {
  const page = await as('maya');
  // Plain objects inherit these names, so a simple lookup by id would find something that is no
  // chat.
  for (const id of ['constructor', '__proto__', 'toString']) {
    await page.goto(`/chat/${id}`);
    await expect(page.getByText("This chat isn't available.")).toBeVisible();
  }
  await control('seed', { people: [{ username: 'kid', restricted: true }] });
  const kid = await as('kid', { path: '/constellations' });
  await expect(kid.getByRole('tab', { name: 'Chats' })).toBeVisible();
  await expect(kid).toHaveURL(/\/chats$/);
});
