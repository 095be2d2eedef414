/*
 * Takes the app through logging in, staying signed in, and the ways a session ends or is stopped.
 * Tests about the form start from a bare `page` and type into it with `logIn`; those that need
 * only somebody signed in take a page from `as`, which puts a session into the browser's storage.
 * `calls` notes what the service gets from the moment it is set up, so it comes before the presses
 * it counts. A pause or a least version holds for the worker's whole service, and is set back
 * before the test ends.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './test';

const notice = (page: Page, text: string) => expect(page.getByText(text)).toBeVisible();
const isSignedIn = (page: Page) => expect(page.getByRole('tab', { name: 'Settings' })).toBeVisible();
/** The chats come once the app is connected. Names are no sign of them: other tests give nicknames. */
const isConnected = (page: Page) => expect(page.getByRole('heading', { name: 'Pinned' })).toBeVisible();

/**
 * Fills rather than types, so it can be used again on a form that still holds an earlier try.
 */
async function logIn(page: Page, username: string, password = 'starlight1') {
  await page.getByLabel('Username or email').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
}

test('signs in, stays signed in over a reload, and says so when the server no longer knows the session', async ({
  page,
  control,
  calls,
}) => {
  const attempts = await calls(/^\/auth\/login$/);
  await page.goto('/');
  await page.getByRole('button', { name: 'Log in' }).click();
  await notice(page, 'Enter your username or email and password.');

  await logIn(page, 'maya', 'moonlight');
  await notice(page, "That username or password isn't right.");
  await expect(page.getByLabel('Password', { exact: true })).toBeFocused();

  // Without a status the usual answer comes, only 300 ms later: time for the second Enter to fall
  // into a login under way.
  await control('answer', { method: 'POST', path: '/auth/login', delayMs: 300 });
  await logIn(page, ' maya ');
  await page.keyboard.press('Enter');
  await isSignedIn(page);
  // Two calls from four tries: the empty form sends nothing, the wrong password makes one call, '
  // maya ' goes out trimmed as the other, and the Enter after it adds none.
  expect((await attempts()).map(({ body }) => body?.identifier)).toEqual(['maya', 'maya']);

  await page.reload();
  await isConnected(page);

  // Refuses the next load of the chats as if the session were unknown. The second reload shows
  // that the app has forgotten the session itself, as the refusal is used up by then.
  await control('answer', { method: 'GET', path: '/conversations', status: 401 });
  await page.reload();
  await notice(page, 'You were signed out. Please log in again.');
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Welcome back!' })).toBeVisible();
});

test('a sign-in that is not to be kept ends with the page, also on the server', async ({ page, calls }) => {
  const farewells = await calls(/^\/auth\/logout$/);
  await page.goto('/');
  // Ticked from the start, so this click takes the tick away.
  await page.getByRole('checkbox', { name: 'Keep me signed in' }).click();
  await logIn(page, 'maya');
  await isSignedIn(page);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Welcome back!' })).toBeVisible();
  await expect.poll(farewells).toHaveLength(1);
});

test('logging out takes effect at once and needs no explanation', async ({ as, control, calls }) => {
  const farewells = await calls(/^\/auth\/logout$/);
  const page = await as('maya', { path: '/settings' });
  // Held until the form is back, which shows that the app doesn't wait for the service to agree.
  await control('answer', { method: 'POST', path: '/auth/logout', hold: 'slow' });
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Log out' }).click();
  await expect(page.getByRole('heading', { name: 'Welcome back!' })).toBeVisible();
  await control('release', { hold: 'slow' });
  await expect.poll(farewells).toHaveLength(1);
  // This is said when the service has ended the session. Looked for last, when the released answer
  // could have brought it up.
  await expect(page.getByText('You were signed out.')).toBeHidden();
});

test('asks for the second step, and takes the code as soon as it is whole', async ({ page, control }) => {
  await page.goto('/');
  await logIn(page, 'ines');
  const code = page.getByLabel('Code', { exact: true });
  await expect(code).toBeFocused();
  // As a phone's back button does: to the form, and not out of the app.
  await page.keyboard.press('Escape');
  await logIn(page, 'ines');
  await expect(code).toBeFocused();
  // No Enter: the sixth digit sends the code.
  await page.keyboard.type('000000');
  await notice(page, "That code isn't right. Check it and try again.");
  await expect(code).toHaveValue('');

  const { letters } = await control<{ letters: { code: string }[] }>('letters');
  // The last letter, as the login was made twice.
  const sent = letters.at(-1)?.code ?? '';
  // A code such as 123456 is filled in as '123 456', and the space must do no harm.
  await code.fill(`${sent.slice(0, 3)} ${sent.slice(3)}`);
  await isSignedIn(page);
});

test('while the service is paused, nothing else can be reached until it runs again', async ({
  as,
  control,
}) => {
  const page = await as('maya');
  await isSignedIn(page);
  await control('set', { paused: { message: 'New shelves for your photos.' } });
  await page.reload();
  await notice(page, 'New shelves for your photos.');
  await expect(page.getByRole('tab', { name: 'Settings' })).toBeHidden();

  const tryAgain = page.getByRole('button', { name: 'Try again now' });
  await tryAgain.click();
  await notice(page, 'Still paused. Quivel checks again every 30 seconds.');
  // A step of the test, and also needed by the worker's next tests, which would find the service
  // paused.
  await control('set', { paused: null });
  await tryAgain.click();
  await isSignedIn(page);
  await expect(page.getByRole('heading', { name: 'Quivel is paused' })).toBeHidden();
});

test('a version that the server no longer takes is stopped for good', async ({ as, control }) => {
  const page = await as('maya');
  await isConnected(page);
  await control('set', { leastVersion: '9.0.0' });
  await notice(page, "You're on 1.0.0 · needed: 9.0.0");
  await page.reload();
  await notice(page, 'Please update Quivel');
  await page.keyboard.press('Escape');
  await notice(page, 'Please update Quivel');
  // Left in place, it would stop the worker's next tests as well.
  await control('set', { leastVersion: null });
});

test('an account that is set to be deleted is kept by logging in, but only when asked to', async ({
  page,
  control,
}) => {
  // Noon in UTC is May 4 in every zone from 12 hours behind to just under 12 ahead.
  await control('seed', { people: [{ username: 'leaver', deleteAfter: '2031-05-04T12:00:00.000Z' }] });
  await page.goto('/');
  await logIn(page, 'leaver');
  await notice(page, 'This account is set to be deleted on May 4, 2031.');
  await page.getByRole('button', { name: 'Cancel' }).click();
  // Nothing is typed again: the form has kept its words.
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByRole('button', { name: 'Restore and log in' }).click();
  await isSignedIn(page);
});

test('asks for a new password by keyboard alone, and says when a second letter is refused', async ({
  page,
  control,
  calls,
}) => {
  const letters = await calls(/forgot-password$/);
  await page.goto('/');
  await page.getByRole('link', { name: 'Forgot password?' }).focus();
  await page.keyboard.press('Enter');
  const button = page.getByRole('button', { name: 'Email me a link' });
  await control('answer', { method: 'POST', path: '/auth/forgot-password', status: 500 });
  await expect(page.getByRole('textbox', { name: 'Username or email' })).toBeFocused();
  await page.keyboard.type(' maya ');
  await button.focus();
  await page.keyboard.press('Enter');
  await notice(page, 'Something went wrong on our end. Try again in a moment.');
  // Lost focus would leave the next Enter without a button to press.
  await expect(button).toBeFocused();
  await page.keyboard.press('Enter');
  await notice(page, 'If maya has a Quivel account, we sent a link to its email. It works for 1 hour.');

  await control('answer', { method: 'POST', path: '/auth/forgot-password', status: 500 });
  await page.getByRole('button', { name: 'Send another link' }).click();
  await notice(page, 'Something went wrong on our end. Try again in a moment.');
  // A failed, a sent and another failed letter: three calls, each with the name trimmed.
  expect((await letters()).map(({ body }) => body?.identifier)).toEqual(['maya', 'maya', 'maya']);
});
