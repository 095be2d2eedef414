/*
 * Browser tests for the page the app opens with: its search, the offer to hang out, the status and
 * the notices above the chats. Refusals are prepared with `control('answer')`, and `hold` keeps
 * one back, so a test can see the page change at once and then take the change back. Two tests
 * stay with one person; the offer needs two pages, since what Hal does must show on Iva's.
 */
import { button, expect, PHONE, pair, test, WIDE } from './test';

const search = 'Find a friend or chat';

test('one search finds friends without a chat, chats, constellations and their nebulas', async ({
  as,
  control,
}) => {
  // Maya isn't among the people seeded here; Zed is added as a friend with whom she has no chat
  // yet.
  await control('seed', {
    people: [{ username: 'zed', displayName: 'Zed Zahn' }],
    friendships: [['maya', 'zed']],
  });
  const page = await as('maya');
  const field = page.getByRole('textbox', { name: search });
  const theo = page.getByRole('button', { name: /^Theo Marchetti,/ });
  await expect(theo).toBeVisible();

  await field.fill('lantern');
  await expect(button(page, 'Constellation Lantern Street')).toBeVisible();
  // Only loading its constellation finds it.
  await expect(button(page, 'Voice nebula Lantern deck in Paper Lanterns Guild')).toBeVisible();
  await expect(theo).toBeHidden();

  await field.fill('@nobody');
  await expect(page.getByText('No one called “@nobody” here')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(theo).toBeVisible();
  await expect(field).toHaveValue('');

  await page.keyboard.press('Control+K');
  await expect(field).toBeFocused();
  // Typed without a click, as the shortcut has put the focus in the search. "zah" finds Zed by the
  // second part of his display name.
  await page.keyboard.type('zah');
  await button(page, 'Zed Zahn, @zed · Start a chat').click();
  await expect(page.getByRole('textbox', { name: 'Message Zed' })).toBeVisible();
  await page.goBack();
  await expect(field).toHaveValue('');
});

test('a friend reads that I have time, until I have none any more', async ({ as, control }) => {
  await control('seed', pair('hal', 'iva'));
  const [hal, iva] = [await as('hal'), await as('iva')];
  await button(hal, /^Free to hang\. /).click();
  await hal.getByRole('radio', { name: 'Pick friends' }).click();
  await expect(button(hal, 'Tell 0 friends')).toBeDisabled();
  await hal.getByRole('checkbox', { name: 'iva' }).click();
  // A call that is answered meanwhile costs no choice.
  await button(iva, /^hal/).first().click();
  await button(iva, 'Voice call').click();
  await button(hal, 'Answer').click();
  await button(hal, 'Hang up').click();
  // Back in the chat, and no longer on the call's screen.
  await button(iva, 'Voice call').click({ trial: true });
  await iva.goBack();
  // Nor does a window that turns wide.
  await hal.setViewportSize(WIDE);
  // Asks for the box in its checked state, so the choice has to outlast both the call and the
  // change of layout.
  await hal.getByRole('checkbox', { name: 'iva', checked: true }).waitFor();
  await hal.setViewportSize(PHONE);
  await control('answer', {
    method: 'POST',
    path: '/social/hang',
    status: 500,
    body: { message: 'Not now.' },
  });
  await button(hal, 'Tell 1 friend').click();
  await expect(hal.getByText("Couldn't tell them")).toBeVisible();
  await button(hal, 'OK').click();
  // The refusal was for one call, and the button still says "1 friend", so the same choice is sent
  // again.
  await button(hal, 'Tell 1 friend').click();
  // A locator searches anew at each use, so both can be defined before their buttons exist and
  // serve again after they vanish.
  const stop = button(hal, 'Free to hang for 60 more minutes. Tap to stop');
  const free = button(iva, 'hal, free to hang for 60 minutes. Call');
  await expect(free).toBeVisible();

  // Who is still free is told so, and sees it again.
  await control('answer', { method: 'DELETE', path: '/social/hang', status: 500, hold: 'stop' });
  await stop.click();
  await expect(stop).toBeHidden();
  await control('release', { hold: 'stop' });
  await button(hal, 'OK').click();
  await expect(stop).toBeVisible();
  // The second press of the two mustn't open the choice of friends again, which the missing radio
  // buttons confirm.
  await stop.dblclick();
  await expect(free).toBeHidden();
  await expect(hal.getByRole('radio')).toHaveCount(0);
});

test('my status is taken back alone when it is refused', async ({ as, control }) => {
  await control('seed', pair('kim', 'lou'));
  const page = await as('kim');
  const choose = async (status: string) => {
    await button(page, /^Your status: /).click();
    await button(page, new RegExp(`^${status}`)).click();
  };
  const refused = { status: 500, body: { message: 'Not now.' }, hold: 'status' };
  // This change is accepted. When the next one is refused, the status has to return to "away" and
  // not to what it was before both.
  await choose('Away');
  await expect(button(page, 'Your status: away')).toBeVisible();
  await control('answer', { method: 'PATCH', path: '/users/me/status', ...refused });
  await choose('Invisible');
  await expect(button(page, 'Your status: invisible')).toBeVisible();
  await control('release', { hold: 'status' });
  await expect(page.getByText("Couldn't change your status")).toBeVisible();
  await button(page, 'OK').click();
  await expect(button(page, 'Your status: away')).toBeVisible();
});

test('what was closed above the chats stays away, and the next thing shows', async ({ as, control }) => {
  // The unconfirmed address brings up a second notice, so closing the announcement is followed by
  // another thing to close.
  await control('seed', { people: [{ username: 'nia', emailVerified: false }] });
  const announce = (id: string) => control('set', { announcement: { id, tone: 'info', body: `Cake ${id}` } });
  await announce('one');
  const page = await as('nia');
  await button(page, 'Dismiss').click();
  await button(page, 'Later').click();
  await expect(button(page, 'Resend link')).toBeHidden();
  await page.reload();
  // Shows that the reloaded page is drawn before the next announcement comes.
  await expect(page.getByText('No chats yet')).toBeVisible();
  // Another id makes it a new announcement, so it shows although "one" was dismissed, while the
  // notice put off by "Later" stays away.
  await announce('two');
  await expect(page.getByText('Cake two')).toBeVisible();
  await expect(button(page, 'Resend link')).toBeHidden();
  await control('set', { announcement: null });
  await expect(page.getByText('Cake two')).toBeHidden();
});
