/*
 * Works the app mostly by key presses and checks where the focus is after them. `page.keyboard`
 * sends its keys to whatever has focus, not to a chosen element, so a wait for focus or for a
 * value often has to come before the next key. Where no such wait stands between opening a field
 * and typing, the full text is checked afterwards, to show that the field was ready in time.
 * `control` prepares the server's side: people, slow answers, and who may sign up.
 */
import { button, expect, field, message, pair, test } from './test';

test('the keyboard reaches only what can be seen, and returns to where it came from', async ({ as }) => {
  const page = await as('maya');
  const kofi = button(page, /^Kofi Mensah/);
  await kofi.press('Enter');
  await expect(page.getByRole('heading', { name: 'Kofi Mensah' })).toBeFocused();
  await button(page, 'Back').press('Enter');
  await expect(kofi).toBeFocused();

  const constellations = button(page, /^Constellations/);
  await constellations.press('Enter');
  await expect(page.getByRole('heading', { name: 'Your constellations' })).toBeFocused();
  // Gone from the page altogether, which asks for more than hidden: a row that is merely covered
  // would still be counted, and Tab could reach it.
  await expect(kofi).toHaveCount(0);
  await page.keyboard.press('Tab');
  // Whichever button Tab came to, it has to be one that can be seen.
  await expect(page.locator('button:focus')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(constellations).toBeFocused();

  await page.keyboard.press('Shift+Tab');
  await expect(page.getByRole('tab', { name: /^Chats/ })).toBeFocused();
  // The arrow moves the focus and selects the tab in one go, without Enter.
  await page.keyboard.press('ArrowLeft');
  await expect(page.getByRole('tab', { name: 'Settings', selected: true })).toBeFocused();
  await expect(button(page, 'Log out')).toBeVisible();
  await expect(kofi).toBeHidden();

  const account = button(page, /^Account/);
  await account.press('Enter');
  await expect(button(page, /^Change password/)).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeFocused();
  await button(page, 'Back').press('Enter');
  await expect(account).toBeFocused();
});

test('people, emoji and messages are chosen without leaving the keyboard', async ({ as, control }) => {
  const page = await as('maya', { wide: true });
  await expect(button(page, /^Sunday hikes/)).toBeVisible();
  await page.keyboard.press('Control+k');
  // At once.
  await page.keyboard.type('sunday h', { delay: 20 });
  // The first letter is there too, so none was typed before the field had focus.
  await expect(page.getByRole('textbox', { name: 'Find a friend or chat' })).toHaveValue('sunday h');
  await page.keyboard.press('Enter');
  const words = field(page);
  await expect(words).toBeFocused();
  await page.keyboard.type('With @');
  const first = button(page, /^Mention /).first();
  await expect(first).toBeVisible();
  // Down and up again ends on the first suggestion. The letters after it narrow the list, and
  // Enter then takes a name instead of sending the message.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('ArrowUp');
  await page.keyboard.type('th');
  await page.keyboard.press('Enter');
  await expect(words).toHaveValue('With @theo ');
  await page.keyboard.type('and @k');
  await expect(first).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(first).toBeHidden();
  await expect(words).toHaveValue('With @theo and @k');

  await button(page, 'Emoji').press('Enter');
  await expect(page.getByRole('textbox', { name: 'Search emoji' })).toBeFocused();
  await page.keyboard.type('tiger');
  await expect(button(page, 'tiger face')).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await expect(button(page, 'tiger face')).toBeFocused();
  await page.keyboard.press('ArrowRight');
  await expect(button(page, 'tiger')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(words).toBeFocused();
  await expect(words).toHaveValue('With @theo and @k🐅');
  await page.keyboard.press('Shift+Enter');
  await page.keyboard.type('Stripes!');
  await expect(words).toHaveValue('With @theo and @k🐅\nStripes!');
  // The message's request gets no answer until `release` is called with the same name, so the
  // checks in between see it while it's still on its way.
  await control('answer', { method: 'POST', path: '/conversations/*/messages', hold: 'slow' });
  await page.keyboard.press('Enter');
  await expect(message(page, 'With @theo and @k🐅 Stripes!')).toBeVisible();
  await expect(words).toBeFocused();
  // As long as it's on its way, no older one is changed in its place.
  await page.keyboard.press('ArrowUp');
  await page.keyboard.type('Oh');
  // Had the arrow fetched an older message for editing, `Oh` would stand together with its text.
  await expect(words).toHaveValue('Oh');
  await words.fill('');
  await control('release', { hold: 'slow' });
  // `release` doesn't tell when the page has taken in the answer, so the arrow is pressed until
  // the message comes back for editing. The short wait inside leaves time for further presses.
  await expect(async () => {
    await page.keyboard.press('ArrowUp');
    await expect(words).toHaveValue('With @theo and @k🐅\nStripes!', { timeout: 500 });
  }).toPass();
  await page.keyboard.press('Escape');

  // Also when it's the open chat that is chosen.
  await button(page, /^Sunday hikes/)
    .first()
    .click();
  await expect(words).toBeFocused();

  await button(page, 'New chat').click();
  // Typed without a click into the field, which has to take the focus by itself.
  await page.keyboard.type('kof');
  await expect(page.getByRole('textbox', { name: 'Search friends' })).toHaveValue('kof');
});

test('arrows lead through a menu and past hundreds of members, Return calls one person, and Escape closes a banner', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    ...pair('zoe', 'yan', ['Anybody there?']),
    constellations: [{ name: 'Zenith', owner: 'zoe', crowd: 60 }],
  });
  const page = await as('zoe', { wide: true, path: `/constellations/${constellations[0]}` });
  await field(page).click();
  await page.keyboard.type('Hello @');
  await expect(button(page, /^Mention @everyone/)).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(field(page)).toHaveValue(/^Hello @(?!everyone|here)\S+ $/);
  await page.keyboard.press('Enter');

  // A pattern, because the test doesn't fix who was mentioned.
  await message(page, 'Hello @.*').press('Enter');
  await expect(button(page, 'React ❤️')).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await expect(button(page, 'React ❤️')).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await expect(button(page, 'Reply')).toBeFocused();
  await page.keyboard.press('Escape');

  await button(page, 'Invite people').press('Tab');
  await expect(button(page, /^zoe, you/)).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await expect(button(page, /^zoe, you/)).not.toBeFocused();
  // The arrows move within the list of members, but Tab leaves it: otherwise it would take a press
  // for each of them to get past.
  await page.keyboard.press('Tab');
  // Both conditions have to fit the same element, so a count of 0 means that the focus isn't on a
  // plain member's button.
  await expect(button(page, /, Member$/).and(page.locator(':focus'))).toHaveCount(0);

  const yan = await as('yan');
  await button(yan, /^zoe/).click();
  await field(yan).fill('Over here');
  await yan.keyboard.press('Enter');
  const answer = page.getByRole('textbox', { name: 'Quick reply' });
  await expect(answer).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(answer).toBeHidden({ timeout: 3000 });
  // Escape took the banner away and left the constellation open behind it.
  await expect(page.getByRole('heading', { name: 'Zenith' })).toBeVisible();
});

test('a refused invite code is told where it was typed', async ({ page, control }) => {
  await control('set', { signups: 'invite' });
  await page.goto('/register');
  const code = page.getByLabel('Invite code');
  await page.getByLabel('Email').fill('ottoline@example.com');
  // Without `exact`, a label that merely contains the word would match too.
  await page.getByLabel('Username', { exact: true }).fill('ottoline');
  await page.getByLabel('Display name').fill('Otto');
  await page.getByLabel('Password', { exact: true }).fill('starlight1');
  await page.getByLabel('Birthday. Choose a date').fill('2001-03-04');
  await code.fill('CODE-NONE');
  await page.getByRole('checkbox').click();
  await button(page, 'Create account').click();
  await expect(code).toBeFocused();
  await expect(code).toHaveAttribute('aria-invalid', 'true');
  // The message has to be tied to the field itself, so that a screen reader reads it out with it.
  // The next check is for those who look: it must also be scrolled into view.
  await expect(code).toHaveAccessibleDescription("That invite code doesn't work.");
  await expect(page.getByText("That invite code doesn't work.")).toBeInViewport();
  await control('set', { signups: 'open' });
});
