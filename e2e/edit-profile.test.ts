/*
 * Browser tests for the profile editor: saving in parts, loading that fails, drafts, the board and
 * two devices at once. `control('answer')` prepares a reply for a coming call, and with `hold`
 * that reply waits until `release`, which lets a test type or leave in between. `calls` starts
 * recording before the press, and the function it gives back reads what was sent. Opening the
 * editor afresh by its address then shows what was really saved.
 */
import type { Page } from '@playwright/test';
import { button, expect, pair, test } from './test';

/**
 * Exact, so that a longer name which merely contains this one doesn't match.
 */
const textbox = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const PROFILE = '/users/me/profile';

type Patch = { method: string; path: string; body?: object };

test('a profile is edited though one step fails, and what was typed stays', async ({
  as,
  control,
  calls,
}) => {
  await control('seed', { people: [{ username: 'edith' }] });
  const page = await as('edith', { path: '/edit-profile' });
  await expect(textbox(page, 'Display name')).toBeEditable();
  await expect(button(page, 'Add to your board')).toBeVisible();
  // Nothing has been changed yet. A single space is a change, so Save can be pressed below, but it
  // is answered with a message instead of a save.
  await expect(button(page, 'Save')).toBeDisabled();

  await textbox(page, 'Display name').fill(' ');
  await button(page, 'Save').click();
  await expect(page.getByText('Enter a display name.')).toBeVisible();
  await textbox(page, 'Display name').fill('Edith Moon');
  await textbox(page, 'Status message').fill('On the roof');
  await button(page, 'Status: Online. Change').click();
  await button(page, 'Invisible').click();
  // Prepared without `times`, it serves one call: the first Save is refused and the second one
  // below gets through.
  await control('answer', {
    method: 'PATCH',
    path: PROFILE,
    status: 400,
    body: { message: 'Not this name.' },
  });
  const asked = await calls(/^\/users\/me/);
  await button(page, 'Save').click();
  await expect(page.getByText('Not this name.')).toBeVisible();
  await expect(textbox(page, 'Display name')).toHaveValue('Edith Moon');
  // Loading uses the same paths, so only the PATCH calls are kept. The comparison wants exactly
  // these two in this order: the status is sent although the profile was refused, and an empty
  // About me goes out as null.
  const sent = ((await asked()) as unknown as Patch[]).filter(({ method }) => method === 'PATCH');
  expect(sent).toMatchObject([
    { path: PROFILE, body: { displayName: 'Edith Moon', bio: null } },
    {
      path: '/users/me/status',
      body: { status: 'invisible', statusText: 'On the roof', statusClearAfter: 'never' },
    },
  ]);

  // Going back asks first, by Escape too, and what is kept can still be saved.
  await page.keyboard.press('Escape');
  await expect(page.getByText('Discard changes?')).toBeVisible();
  await button(page, 'Cancel').click();
  await button(page, 'Save').click();
  await expect(textbox(page, 'Display name')).toBeHidden();
  await page.goto('/edit-profile');
  await expect(textbox(page, 'Display name')).toHaveValue('Edith Moon');
  await expect(textbox(page, 'Status message')).toHaveValue('On the roof');
});

test('what could not be loaded is never sent, and a late answer leaves what was typed', async ({
  as,
  control,
  calls,
}) => {
  await control('seed', { people: [{ username: 'flora', bio: 'Grows moss.' }] });
  const load = { method: 'GET', path: PROFILE };
  const page = await as('flora');
  // Lets the first page finish, so that none of its own calls can use up the answer prepared next.
  await expect(button(page, 'New chat')).toBeVisible();
  await control('answer', { ...load, hold: 'profile', status: 500, body: { message: 'Too much moss.' } });
  await page.goto('/edit-profile');
  await textbox(page, 'Display name').fill('Flora Fern');
  // A name has been typed, yet Save stays closed while the profile is still on its way, and also
  // after the loading has failed.
  await expect(button(page, 'Save')).toBeDisabled();
  await control('release', { hold: 'profile' });
  await expect(page.getByText('Too much moss.')).toBeVisible();
  await expect(page.getByText('Who sees your board')).toBeHidden();
  await expect(button(page, 'Save')).toBeDisabled();

  await button(page, 'Try again').click();
  // Trying again fills only what wasn't touched: About me comes from the service, and the typed
  // name stays.
  await expect(textbox(page, 'About me')).toHaveValue('Grows moss.');
  await expect(textbox(page, 'Display name')).toHaveValue('Flora Fern');
  const asked = await calls(/^\/users\/me\/profile$/);
  await button(page, 'Save').click();
  await expect(textbox(page, 'Display name')).toBeHidden();
  const [patch] = await asked();
  // The patch carries About me along with the name, so it has to hold the loaded text; an empty
  // one would wipe it out.
  expect(patch?.body).toEqual({ displayName: 'Flora Fern', bio: 'Grows moss.' });
});

test('a save that ends after the editor was left goes back only once', async ({ as, control }) => {
  await control('seed', { people: [{ username: 'gustav' }] });
  const page = await as('gustav', { path: '/settings' });
  await page.getByRole('button', { name: /Edit profile$/ }).click();
  await textbox(page, 'About me').fill('Slow.');
  // Held back so that the editor is left while its save is still running.
  await control('answer', { method: 'PATCH', path: PROFILE, hold: 'save' });
  await button(page, 'Save').click();
  await button(page, 'Back').click();
  await button(page, 'Discard').click();
  await expect(page).toHaveURL(/settings$/);
  await control('release', { hold: 'save' });
  // That nothing happens can't be waited for, and the address is already right, so the check would
  // pass at once. The pause gives the late answer time to go back a second time.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/settings$/);
});

test('what was changed waits while something else is opened beside the left pane', async ({
  as,
  control,
}) => {
  await control('seed', pair('karl', 'lotte'));
  const page = await as('karl', { path: '/edit-profile', wide: true });
  await textbox(page, 'Pronouns').fill('he/him');
  await control('answer', {
    method: 'PATCH',
    path: PROFILE,
    hold: 'save',
    status: 400,
    body: { message: 'Not now.' },
  });
  await button(page, 'Save').click();
  // In the wide window the chat takes the editor's place, so the refusal arrives while no editor
  // is shown. It has to be told all the same, and the draft kept.
  await button(page, /^lotte/i).click();
  await expect(textbox(page, 'Pronouns')).toBeHidden();
  await control('release', { hold: 'save' });
  await expect(page.getByText('Not now.')).toBeVisible();
  await button(page, 'OK').click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: /Edit profile$/ }).click();
  await expect(textbox(page, 'Pronouns')).toHaveValue('he/him');
  await button(page, 'Save').click();
  await expect(textbox(page, 'Pronouns')).toBeHidden();
});

test('a board is built, and seen by a friend and not by a stranger', async ({ as, control }) => {
  await control('seed', {
    people: [{ username: 'hedda' }, { username: 'ivo' }, { username: 'jule' }],
    friendships: [['hedda', 'ivo']],
  });
  const page = await as('hedda', { path: '/edit-profile' });
  await button(page, 'Add to your board').click();
  await button(page, 'Favorite games').click();
  await textbox(page, 'Find a game').fill('deep');
  await page.getByRole('checkbox', { name: 'Deep Quiet' }).click();
  // Not a game from the list but free text, with signs that are easily spoiled on the way. The
  // friend's page must show it unchanged.
  await textbox(page, 'Find a game').fill('Hide & seek / outside 🌲');
  await page.getByRole('checkbox', { name: 'Add “Hide & seek / outside 🌲”' }).click();
  await button(page, 'Done').click();
  await button(page, 'Add to your board').click();
  await button(page, 'Note').click();
  await textbox(page, 'Note').fill('Ask me about owls');
  // Leaving the note with text in it asks first; Cancel stays, and Done then keeps the note.
  await button(page, 'Back').click();
  await button(page, 'Cancel').click();
  await button(page, 'Done').click();
  await button(page, 'Note. Edit, move or remove').click();
  await button(page, 'Move up').click();
  await button(page, 'Who sees your board: Everyone. Change').click();
  // More than one button can match this name, and the choice just opened is the last of them.
  await button(page, 'Friends').last().click();
  await button(page, 'Save').click();
  await expect(textbox(page, 'Display name')).toBeHidden();

  // Signs in again only to learn the id that the address of the profile needs.
  const { user } = await control<{ user: { id: string } }>('session', { username: 'hedda' });
  const friend = await as('ivo', { path: `/profile/${user.id}` });
  await expect(friend.getByText('Ask me about owls')).toBeVisible();
  await expect(friend.getByText('Hide & seek / outside 🌲')).toBeVisible();
  const stranger = await as('jule', { path: `/profile/${user.id}` });
  // Waited for first, since `toBeHidden` would also pass on a profile that hasn't loaded yet.
  await expect(button(stranger, 'Add friend')).toBeVisible();
  await expect(stranger.getByText('Ask me about owls')).toBeHidden();
});

test('what another device of mine saves meanwhile stays', async ({ as, control }) => {
  await control('seed', { people: [{ username: 'twyla', bio: 'Knits.' }] });
  const [phone, computer] = [
    await as('twyla', { path: '/edit-profile' }),
    await as('twyla', { path: '/edit-profile', wide: true }),
  ];
  await textbox(phone, 'Pronouns').fill('she/her');
  await textbox(computer, 'Display name').fill('Twyla of the computer');
  await button(computer, 'Save').click();
  // The phone has a draft for Pronouns only, so the name it hasn't touched follows the computer's
  // save. Its own save mustn't bring the old name back.
  await expect(textbox(phone, 'Display name')).toHaveValue('Twyla of the computer');
  await button(phone, 'Save').click();
  await expect(textbox(phone, 'Display name')).toBeHidden();
  await phone.goto('/edit-profile');
  await expect(textbox(phone, 'Pronouns')).toHaveValue('she/her');
  await expect(textbox(phone, 'Display name')).toHaveValue('Twyla of the computer');
});
