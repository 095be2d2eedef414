/*
 * Walks a newcomer through sign-up in the browser, while API calls with maya's token tell what the
 * server made of it. The tests share the `username` locator and one device: `control` holds an
 * answer back under a name and releases it later, so that typing can overtake it. Waiters for
 * requests, responses and file choosers are set up before the action that sets them off, or the
 * event could slip by.
 */
import type { Page } from '@playwright/test';
import { button, expect, restingPlace, test } from './test';

const username = (page: Page) => page.getByLabel('Username', { exact: true });

test("a friend's link leads through sign-up and the first steps to the chats", async ({
  page,
  control,
  request,
}) => {
  const maya = await control<{ token: string }>('session', { username: 'maya' });
  const headers = { Authorization: `Bearer ${maya.token}` };
  // Both are kept for the end of the test, where `code` must be unchanged and `joined` one higher,
  // say 5 after 4.
  const { code, joined } = await (await request.get('/friends/link', { headers })).json();
  await page.goto(`/register?friend=${code}`);
  await expect(
    page.getByText("Maya Lindqvist invited you. Sign up and you'll be friends with Maya"),
  ).toBeVisible();

  await button(page, 'Create account').click();
  await expect(page.getByText('Please agree to the Terms and Privacy Policy.')).toBeVisible();

  await page.getByLabel('Email').fill(' juno@example.com');
  // The space is dropped while typing, so 'junopark' is the name that the friends list is searched
  // for at the end.
  await username(page).fill('juno park');
  await expect(username(page)).toHaveValue('junopark');
  await page.getByLabel('Display name').fill('Juno Park');
  await page.getByLabel('Password', { exact: true }).fill('starlight1');
  await expect(page.getByLabel('Password strength: Good')).toBeVisible();
  await page.getByLabel('Birthday. Choose a date').fill('2001-03-04');
  await expect(page.getByText('March 4, 2001')).toBeVisible();
  await page.getByRole('checkbox').click();
  await button(page, 'Add a profile photo (optional)').click();
  const picker = page.waitForEvent('filechooser');
  await button(page, 'Choose a photo').click();
  await (await picker).setFiles('assets/icon.png');
  await button(page, 'Choose').click();
  await expect(button(page, 'Change profile photo')).toBeVisible();
  await button(page, 'Create account').click();

  await expect(page.getByRole('heading', { name: 'Welcome to Quivel, Juno!' })).toBeFocused();
  await expect(button(page, 'Change profile photo')).toBeVisible();
  await page.getByLabel('What are you up to? (optional)').fill('Settling in');
  await button(page, 'Next').press('Enter');
  await expect(page.getByRole('heading', { name: 'Pick your look' })).toBeFocused();
  await page.getByRole('radio', { name: 'Dark' }).click();
  await button(page, 'Next').click();
  const friend = page.getByLabel('Their username');
  await friend.fill('@theo');
  await control('answer', { method: 'POST', path: '/friends/requests', hold: 'request' });
  await page.keyboard.press('Enter');
  await friend.fill('maya');
  await control('release', { hold: 'request' });
  await expect(page.getByText('Request sent to @theo. They’ll show up once they accept.')).toBeVisible();
  await expect(friend).toHaveValue('maya');
  await button(page, 'Back').click();
  await expect(page.getByRole('radio', { name: 'Dark' })).toBeChecked();

  // What wasn't finished begins anew, after what a link has opened.
  await page.goto('/qr-login/nothing');
  await button(page, 'OK').click();
  await expect(page.getByLabel('Step 1 of 3')).toBeVisible();
  // The steps run one after another, as each button appears once the one before it has been
  // pressed.
  for (const name of ['Next', 'Next', 'Start chatting']) await button(page, name).click();
  await expect(page.getByText('You’re all set. Have fun!')).toBeVisible();
  await page.getByRole('tab', { name: 'Friends' }).click();
  await page.reload();
  await expect(page.getByRole('tab', { name: 'Friends' })).toBeVisible();
  // A count of zero would also hold on a page that is still blank, so the Friends tab is awaited
  // first.
  await expect(page.getByLabel(/^Step/)).toHaveCount(0);

  expect(await (await request.get('/friends/link', { headers })).json()).toEqual({
    code,
    joined: joined + 1,
  });
  const { friends } = await (await request.get('/friends', { headers })).json();
  // The status was typed in the first round of steps, which was broken off, and has to be saved
  // all the same.
  expect(friends).toContainEqual(
    expect.objectContaining({
      username: 'junopark',
      presence: expect.objectContaining({ statusText: 'Settling in' }),
    }),
  );
});

test('a verdict on a username counts only for the name in the field', async ({ page, control, calls }) => {
  const questions = await calls(/username-available$/);
  const taken = page.getByText('Somebody has that username.');
  const available = page.getByText("Available · it's yours forever");
  await control('answer', { method: 'GET', path: '/auth/username-available', hold: 'slow' });
  await page.goto('/register');
  const asked = page.waitForRequest(/username=finch/);
  await username(page).fill('finch');
  // Theo's name may be typed once the question about finch is out, so that the hold catches
  // finch's answer and not theo's.
  await asked;
  await username(page).fill('theo');
  await expect(taken).toBeVisible();
  const late = page.waitForResponse(/username=finch/);
  await control('release', { hold: 'slow' });
  // The late answer has to be there in full before the verdict is looked at again, or nothing
  // would have been put to the test.
  await (await late).finished();
  await restingPlace(taken);

  await username(page).fill('w');
  await expect(page.getByText('Usernames need at least 3 characters.')).toBeVisible();
  await username(page).fill('finch');
  await expect(available).toBeVisible();
  // By now finch has been asked about again and answered, which gave a question about 'w' time to
  // show up in the list.
  expect((await questions()).map(({ query }) => query.username)).not.toContain('w');
});
