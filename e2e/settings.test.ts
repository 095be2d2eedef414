/*
 * Checks in a browser what the settings pages show and keep when the service refuses a change,
 * can't be reached, or is changed from elsewhere. Each test takes a page from `as`, already signed
 * in, and steers the service with `control`: `seed` makes people, `answer` prepares the reply to a
 * coming call, and a `hold` keeps that reply back until `release`. A worker's tests share one
 * service, so those that depend on particular stored settings seed a person of their own.
 */
import type { Page } from '@playwright/test';
import { button, expect, test } from './test';

const switchOf = (page: Page, name: string) => page.getByRole('switch', { name });
const SETTINGS = {
  readReceipts: true,
  showLastSeen: true,
  showTyping: true,
  friendRequests: 'everyone',
  onlineAlertsMode: 'selected',
};

test('a refused switch goes back alone, and keeps what was changed elsewhere', async ({ as, control }) => {
  await control('seed', { people: [{ username: 'wanda', settings: SETTINGS }] });
  const page = await as('wanda', { path: '/settings' });
  await expect(switchOf(page, 'Read receipts')).toBeEnabled();
  // Meets the first change, that of the typing switch. Held back, it leaves room for a second
  // change and one from elsewhere before the app learns of the refusal.
  await control('answer', {
    method: 'PATCH',
    path: '/users/me/settings',
    status: 400,
    body: { message: 'Not today.' },
    hold: 'refusal',
  });
  await switchOf(page, "Show when I'm typing").click();
  await switchOf(page, 'Show last seen').click();
  await control('set', { people: { wanda: { settings: { ...SETTINGS, readReceipts: false } } } });
  // Both are off already, though the first answer is still held: a switch turns before the service
  // agrees.
  await expect(switchOf(page, "Show when I'm typing")).not.toBeChecked();
  await expect(switchOf(page, 'Show last seen')).not.toBeChecked();

  await control('release', { hold: 'refusal' });
  await expect(page.getByText('Not today.')).toBeVisible();
  await button(page, 'OK').click();
  // Three ways to end: typing went from on to off and back, last seen stays off as chosen, and
  // read receipts are off because of `set`. Putting back all settings from before the click would
  // turn the last two on.
  await expect(switchOf(page, "Show when I'm typing")).toBeChecked();
  await expect(switchOf(page, 'Show last seen')).not.toBeChecked();
  await expect(switchOf(page, 'Read receipts')).not.toBeChecked();
});

test('privacy that could not be loaded is dead only until the connection is back', async ({
  as,
  control,
}) => {
  await control('seed', { people: [{ username: 'xavi', settings: SETTINGS }] });
  const page = await as('xavi');
  // Laid after the app has started and before the tab is opened, so that loading the privacy
  // settings fails in the browser.
  await page.route('**/users/me/settings', (call) => call.abort());
  await page.getByRole('tab', { name: 'Settings' }).click();
  await expect(switchOf(page, 'Read receipts')).toBeDisabled();
  await expect(switchOf(page, 'Read receipts')).toBeChecked();
  await expect(switchOf(page, 'Share my birthday with friends')).toBeEnabled();
  await expect(page.getByText("Couldn't load your privacy settings.")).toBeVisible();
  // The way must be free before the cut: the app asks again when it reconnects, and would fail
  // once more.
  await page.unroute('**/users/me/settings');
  await control('cut', { username: 'xavi' });
  await expect(switchOf(page, 'Read receipts')).toBeEnabled();
  await expect(page.getByText("Couldn't load your privacy settings.")).toBeHidden();

  // The whole row is one switch, for the keyboard too.
  await switchOf(page, 'Read receipts').press('Space');
  await expect(switchOf(page, 'Read receipts')).not.toBeChecked();
  // Searches the whole page: a switch, or anything with a tabindex, inside another switch could
  // give one row two stops for the keyboard.
  await expect(page.locator('[role=switch] [role=switch], [role=switch] [tabindex]')).toHaveCount(0);
});

test('the looks change at once, and the next start begins with them', async ({ as }) => {
  const page = await as('maya', { path: '/settings' });
  // The colour seen behind the title: climbs from it to the first element with a background that
  // isn't fully transparent. If none has one, the answer is undefined.
  const ground = () =>
    page.getByRole('heading', { name: 'Settings', exact: true }).evaluate((title) => {
      for (let at: Element | null = title; at; at = at.parentElement) {
        const { backgroundColor } = getComputedStyle(at);
        if (backgroundColor !== 'rgba(0, 0, 0, 0)') return backgroundColor;
      }
    });
  const day = await ground();
  await button(page, /^Theme/).click();
  await button(page, 'Dark').click();
  await expect(button(page, /^Theme/)).toContainText('Dark');
  // Read once, without retrying, so the row has to say Dark first.
  const dark = await ground();
  expect(dark).not.toBe(day);
  await page.reload();
  await expect(button(page, /^Theme/)).toContainText('Dark');
  expect(await ground()).toBe(dark);
});

test('in a wide window a page that is open beside its row opens no second time', async ({ as }) => {
  const page = await as('maya', { wide: true, path: '/settings' });
  await button(page, /^Notifications/).click();
  await expect(page.getByRole('heading', { name: 'This phone' })).toBeVisible();
  await page.waitForTimeout(700);
  await button(page, /^Notifications/).click();
  await button(page, /^About/).click();
  await expect(page.getByText('Version 1.0.0')).toBeVisible();
  await button(page, /^Notifications/).click();
  await expect(page.getByRole('heading', { name: 'This phone' })).toBeVisible();
  // Four presses on rows came before, yet one step back empties the pane. Had they piled up, About
  // or Notifications would show here.
  await button(page, 'Back').click();
  await expect(page.getByText('Pick a setting to see it here.')).toBeVisible();

  for (let press = 0; press < 2; press++) {
    await button(page, /Edit profile$/).click();
    await expect(page.getByRole('heading', { name: 'Edit profile' })).toBeVisible();
    await page.waitForTimeout(700);
  }
  await button(page, 'Back').click();
  await expect(page.getByText('Pick a setting to see it here.')).toBeVisible();
});

test('quiet hours keep their time zone until one of their times changes', async ({ as, control }) => {
  // The start lies 15 minutes before midnight, so one step later turns 11:45 PM into 12:00 AM.
  const quietHours = { from: '23:45', to: '08:00', tz: 'America/Argentina/Buenos_Aires', calls: false };
  await control('seed', { people: [{ username: 'yuna', quietHours }] });
  const page = await as('yuna', { path: '/settings/notifications' });
  await expect(page.getByText('Times are in America/Argentina/Buenos Aires.')).toBeVisible();
  await switchOf(page, 'Let calls ring').click();
  await expect(switchOf(page, 'Let calls ring')).toBeChecked();
  await expect(page.getByText('Times are in America/Argentina/Buenos Aires.')).toBeVisible();

  await button(page, /^Starts/).click();
  await button(page, '15 minutes later').click();
  await page.keyboard.press('Escape');
  await expect(button(page, /^Starts/)).toContainText('11:45 PM');
  await button(page, /^Starts/).click();
  await button(page, '15 minutes later').click();
  // Refuses one save. The row must fall back to 11:45 PM, and the next try, with the same step,
  // goes through.
  await control('answer', {
    method: 'PUT',
    path: '/account/quiet-hours',
    status: 400,
    body: { message: 'No.' },
  });
  await button(page, 'Save').click();
  await expect(page.getByText("Couldn't change quiet hours")).toBeVisible();
  await button(page, 'OK').click();
  await expect(button(page, /^Starts/)).toContainText('11:45 PM');
  await button(page, /^Starts/).click();
  await button(page, '15 minutes later').click();
  await button(page, 'Save').click();
  await expect(button(page, /^Starts/)).toContainText('12:00 AM');
  // A time was changed, so the old zone is no longer named.
  await expect(page.getByText('Buenos Aires')).toBeHidden();
  await expect(switchOf(page, 'Let calls ring')).toBeChecked();
});

test('what the phone forbids is said, with the way to allow it', async ({ as }) => {
  const page = await as('maya', { path: '/settings/notifications' });
  const notice = page.getByText('Android has notifications turned off for Quivel.');
  await expect(notice).toBeVisible();
  await expect(button(page, 'Open Android notification settings')).toBeVisible();
  await expect(button(page, /^Full-screen incoming calls/)).toContainText('Off');
  await button(page, /^Full-screen incoming calls/).click();
  await expect(button(page, /^Full-screen incoming calls/)).toContainText('Allowed');
  // Granted from outside the app, which looks again after the reload.
  await page.context().grantPermissions(['notifications']);
  await page.reload();
  await expect(button(page, /^Full-screen incoming calls/)).toContainText('Allowed');
  await expect(notice).toBeHidden();
  await expect(button(page, 'Open Android notification settings')).toBeHidden();
});

test('a tapped sound is chosen, also when several are tapped at once', async ({ as }) => {
  const page = await as('maya', { path: '/settings/notifications' });
  await button(page, /^Message sound/).click();
  // No wait between the taps, so a choice may still be under way when the next comes; the last
  // must win.
  for (const name of ['Nudge', 'Ripple', 'Lantern up'])
    await page.getByRole('radio', { name, exact: true }).click();
  await expect(page.getByRole('radio', { checked: true })).toHaveAccessibleName('Lantern up');
  await button(page, 'Back').click();
  await expect(button(page, /^Message sound/)).toContainText('Lantern up');
});
