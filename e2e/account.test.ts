/*
 * Takes people through signing in and the account settings, with several pages standing for the
 * devices of one person. Codes sent by e-mail are read back through `control`, which also seeds
 * the people and holds or delays answers. Where an answer has to get lost, the request still
 * reaches the server and the page alone never hears of it. What one page does is then looked for
 * on the other, often without touching that one again.
 */
import type { Page } from '@playwright/test';
import { button, expect, test } from './test';

type Letter = { to: string; code?: string; link?: string };
type Control = <T = unknown>(name: string, body?: unknown) => Promise<T>;

const PASSWORD = 'starlight1';
const shows = (page: Page, text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible();
const dialog = (page: Page) => page.getByRole('alertdialog');
const row = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
/**
 * The newest of all letters, whoever it went to, so it has to be asked for right after the step
 * that sends one. With no letters yet there is an empty one without a code.
 */
const lastLetter = async (control: Control) =>
  (await control<{ letters: Letter[] }>('letters')).letters.at(-1) ?? { to: '' };

/**
 * The row that opened the form can bear the same words as its button, as with "Delete account", so
 * the last match is pressed.
 */
async function typePassword(page: Page, then: string) {
  await page.getByLabel('Your password').fill(PASSWORD);
  await button(page, then).last().click();
}

test('two-step sign-in is turned on, asks for a code at the next sign-in, and is turned off', async ({
  as,
  page: computer,
  control,
}) => {
  await control('seed', { people: [{ username: 'careful' }] });
  const phone = await as('careful', { path: '/settings/account' });
  await row(phone, 'Turn on two-step').click();
  await typePassword(phone, 'Send code');
  const code = phone.getByLabel('Code', { exact: true });
  await expect(code).toBeFocused();
  await code.fill('000-000');
  await shows(phone, "That code isn't right. Check it and try again.");
  // A refused code is cleared away, so the next one can be typed straight in.
  await expect(code).toHaveValue('');
  const sent = (await lastLetter(control)).code ?? '';
  // Typed in two halves, so 123456 goes in as 123-456. The test after this one types its code
  // without the dash, and both have to be taken.
  await code.fill(`${sent.slice(0, 3)}-${sent.slice(3)}`);

  const codes = await phone.getByLabel(/^Backup codes: /).getAttribute('aria-label');
  // The label holds the codes in one text; the first of the form xxxx-xxxx is kept for signing in
  // on the computer below.
  const [backup = ''] = codes?.match(/\w{4}-\w{4}/g) ?? [];
  // Leaving now would lose the codes, so Escape brings up a question first. After "Cancel" the
  // codes must still be there to read.
  await phone.keyboard.press('Escape');
  await dialog(phone).getByRole('button', { name: 'Cancel' }).click();
  await shows(phone, backup);
  await button(phone, 'Done').click();
  await dialog(phone).getByRole('button', { name: "I've saved them" }).click();
  await shows(phone, 'Codes by email to careful@example.com');

  await computer.goto('/login');
  await computer.getByLabel('Username or email').fill('careful');
  await computer.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await computer.keyboard.press('Enter');
  // The password was right, but that alone doesn't let the computer in: the second step takes a
  // backup code in place of one by e-mail.
  await button(computer, 'Use a backup code').click();
  await computer.getByLabel('Backup code', { exact: true }).fill(backup);
  await computer.keyboard.press('Enter');
  await expect(computer.getByRole('tab', { name: 'Settings' })).toBeVisible();

  await row(phone, 'Turn off two-step').click();
  await typePassword(phone, 'Turn off');
  await expect(row(phone, 'Turn on two-step')).toBeVisible();
});

test('backup codes that got lost on their way are told of, and made anew', async ({ as, control }) => {
  await control('seed', { people: [{ username: 'unlucky' }] });
  const phone = await as('unlucky', { path: '/settings/account' });
  await row(phone, 'Turn on two-step').click();
  await typePassword(phone, 'Send code');
  await phone.route(
    '**/two-step/confirm',
    async (route) => {
      // The server gets the request and turns two-step on, and then the answer with the codes is
      // dropped. Aborting without fetching would test something else, a request that never
      // arrived. It happens once, so later requests pass.
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  const code = phone.getByLabel('Code', { exact: true });
  await expect(code).toBeFocused();
  await code.fill((await lastLetter(control)).code ?? '');
  await expect(button(phone, 'Make new codes')).toBeVisible();
  // Whoever looks elsewhere first hears of it all the same.
  await button(phone, 'Back').click();
  await phone.getByRole('tab', { name: 'Settings' }).click();
  await row(phone, 'Account').click();
  await button(phone, 'Make new codes').click();
  await typePassword(phone, 'Make new codes');
  await expect(phone.getByLabel(/^Backup codes: /)).toBeVisible();
  await button(phone, 'Done').click();
  await dialog(phone).getByRole('button', { name: "I've saved them" }).click();
  // The offer goes away when new codes are saved; until then it has to survive a walk through
  // other screens.
  await expect(button(phone, 'Make new codes')).toBeHidden();
});

test('a computer is signed in by its QR code, and only when the phone says so', async ({
  as,
  page: computer,
  calls,
}) => {
  // Set up before anything is pressed, so the one answer counted below is really the first.
  const answers = await calls(/^\/account\/qr\/.*\/(approve|decline)$/);
  // Loads the computer's page anew and reads the path from its text. The second round needs a code
  // of its own, as the first was declined.
  const showCode = async () => {
    await computer.goto('/outside/computer');
    return /\/qr-login\/\S+/.exec(await computer.locator('body').innerText())?.[0] ?? '';
  };
  const phone = await as('maya', { path: await showCode() });
  await shows(phone, 'Sign in on your computer?');
  // Going back counts as declining. The second press of the double click must not send another
  // answer, which the count below checks.
  await button(phone, 'Back').dblclick();
  await shows(computer, 'Declined on the phone. Nobody was signed in.');
  await shows(phone, 'Theo Marchetti');
  expect(await answers()).toHaveLength(1);

  await phone.goto(await showCode());
  await button(phone, 'Sign in').click();
  await shows(phone, "You're signed in");
  await shows(computer, 'Theo Marchetti');

  await phone.goto('/qr-login/too-short');
  await shows(phone, "That isn't a Quivel sign-in code.");
});

test('a device is signed out from another, and an account is deleted from everywhere', async ({
  as,
  control,
}) => {
  await control('seed', { people: [{ username: 'leaving' }] });
  const phone = await as('leaving', { path: '/settings/account' });
  const tablet = await as('leaving');
  await expect(tablet.getByRole('tab', { name: 'Settings' })).toBeVisible();
  // The phone's list was loaded before the tablet signed in, so it has to be loaded again to name
  // it.
  await phone.reload();
  await button(phone, 'Sign out Unknown device').click();
  await dialog(phone).getByRole('button', { name: 'Sign out' }).click();
  await shows(tablet, 'You were signed out. Please log in again.');
  await expect(phone.getByText('Unknown device')).toBeHidden();

  const other = await as('leaving');
  await expect(other.getByRole('tab', { name: 'Settings' })).toBeVisible();
  await phone.reload();
  await shows(phone, 'Unknown device');
  await row(phone, 'Change password').click();
  await phone.getByLabel('Current password').fill(PASSWORD);
  await phone.getByLabel('New password').fill('starlight2');
  await button(phone, 'Change password').last().click();
  await shows(phone, 'Your other devices were signed out.');
  await button(phone, 'OK').click();
  await shows(other, 'You were signed out. Please log in again.');
  await expect(phone.getByText('Unknown device')).toBeHidden();

  await row(phone, 'Delete account').click();
  // This helper still types the password from before the change, which must be refused by now.
  await typePassword(phone, 'Delete account');
  await shows(phone, "That password isn't right.");
  await phone.getByLabel('Your password').fill('starlight2');
  // The phone is signed out before it hears why.
  await control('answer', { method: 'POST', path: '/account/delete', late: true, delayMs: 500 });
  await button(phone, 'Delete account').last().click();
  await shows(phone, /^Your account is set to be deleted on \w+ \d+, \d+\. Log in before then to keep it\.$/);
});

test('whoever never heard that the account is deleted is told so, and how to keep it', async ({
  as,
  control,
}) => {
  await control('seed', { people: [{ username: 'unheard' }] });
  const phone = await as('unheard', { path: '/settings/account' });
  await row(phone, 'Delete account').click();
  // Unlike the lost backup codes, this goes on for as many tries as there are. The page never
  // learns the day, so it can only name the 30 days.
  await phone.route('**/account/delete', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await typePassword(phone, 'Delete account');
  await shows(phone, /^Your account may be set to be deleted: .* Log in within 30 days to keep it\.$/);
});

test('an address changes when its owner opens the link, and the screen knows at once', async ({
  as,
  page: mail,
  control,
}) => {
  await control('seed', { people: [{ username: 'mover' }] });
  const phone = await as('mover', { path: '/settings/account' });
  await row(phone, 'Change email').click();
  // The address belongs to somebody already, and the spaces around it must not hide that.
  await phone.getByLabel('New email').fill(' theo@example.com ');
  await typePassword(phone, 'Send confirm link');
  await shows(phone, 'That e-mail address has an account already.');
  await phone.getByLabel('New email').fill('moved@example.com');
  // The answer waits until it is released. Escape is pressed in between and must not close the
  // form, or nobody would see how the request ended.
  await control('answer', { method: 'POST', path: '/account/email', hold: 'slow' });
  await button(phone, 'Send confirm link').click();
  await phone.keyboard.press('Escape');
  await expect(phone.getByLabel('New email')).toHaveValue('moved@example.com');
  await control('release', { hold: 'slow' });
  await button(phone, 'OK').click();
  await shows(phone, 'mover@example.com · waiting for you to confirm moved@example.com');
  await mail.goto('/outside/mail');
  await mail.getByRole('link', { name: 'Confirm that' }).first().click();
  await shows(mail, 'Your email is confirmed');
  // Nothing was pressed on the phone since the link was opened, so the new address has to get
  // there by itself.
  await shows(phone, /^moved@example.com$/);
});
