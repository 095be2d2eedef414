/*
 * Runs the overlays that come up over the app against a served client: invitations, team notices,
 * the shortcut sheet, the status and delete questions, and lists that open under a finger. The
 * tests mostly prepare people and server answers through `control`, open a page for a person with
 * `as`, and then act on the page, push an event or send a request from beside it. An answer has to
 * be set before the press that asks for it. `calls` likewise comes before the steps it is to
 * record, and the function it returns is read at the end.
 */
import { button, expect, message, pair, restingPlace, type Seeded, test } from './test';

type Session = { token: string; user: { id: string } };

test('whoever joins by an invite and isn’t let in is told why, and stays where they are', async ({
  as,
  control,
  calls,
}) => {
  await control('seed', { people: [{ username: 'wren' }] });
  const { user: theo } = await control<Session>('session', { username: 'theo' });
  const page = await as('wren');
  const invited = (id: string, name: string) =>
    control('emit', {
      to: ['wren'],
      event: 'constellation:invited',
      payload: {
        invite: {
          id,
          constellation: { id, name, color: 'violet', iconVersion: null, memberCount: 1 },
          by: theo,
        },
      },
    });
  await expect(page.getByRole('tab', { name: 'Chats' })).toBeVisible();
  // The page may not be listening for events yet, so the invitation goes out again until it shows
  // within half a second. Repeats carry the same id, and the steps below count on them being one
  // invitation: the next card has to be the crows, not the owls again.
  await expect(async () => {
    await invited('owls', 'Night owls');
    await expect(page.getByText('Theo invited you · 1 member')).toBeVisible({ timeout: 500 });
  }).toPass();
  // It stays for a minute, and leaves the screen's header in reach.
  await page.getByRole('textbox', { name: 'Find a friend or chat' }).click({ trial: true });
  // Both wait behind the card on show. The test then meets them in the order they were sent: owls,
  // crows, larks.
  await invited('crows', 'Banned crows');
  await invited('larks', 'Early larks');

  // A success that only says the request was made. Nobody has joined yet, so the page must explain
  // this and not go to the constellation.
  await control('answer', {
    method: 'POST',
    path: '/constellations/owls/join',
    status: 200,
    body: { requested: true },
  });
  await page.getByRole('button', { name: 'Join' }).click();
  await expect(page.getByText('Request sent. A moderator of Night owls will let you in.')).toBeVisible();
  await expect(page).toHaveURL(/\/chats$/);

  // Recording starts before the first card is closed, so a dismissal sent by either of the two
  // Close presses would turn up in the list at the end.
  const dismissed = await calls(/dismiss$/);
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  // Within this test the name hides the imported `message` helper. The text is the server's own
  // and has to appear word for word.
  const message = 'You were banned from Banned crows.';
  const refusal = { method: 'POST', path: '/constellations/crows/join', status: 403 };
  await control('answer', { ...refusal, body: { error: 'forbidden', message } });
  await page.getByRole('button', { name: 'Join' }).click();
  await expect(page.getByText(message)).toBeVisible();
  // After a refusal there is nothing to try again, so the card keeps its explanation but loses the
  // button.
  await expect(page.getByRole('button', { name: 'Join' })).toBeHidden();
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(page.getByText('Early larks')).toBeVisible();
  await page.getByRole('button', { name: 'Decline' }).click();
  await expect(page.getByText('Early larks')).toBeHidden();
  // Closing the cards of the owls and the crows after their answers sends nothing; declining the
  // larks is the one dismissal.
  expect((await dismissed()).map(({ path }) => path)).toEqual(['/constellations/invites/larks/dismiss']);
});

test('a reply to the team stays with its notice until it has arrived', async ({ as, control, calls }) => {
  const question = { id: 'question', kind: 'message', body: 'Did it happen again?', allowReply: true };
  const rules = { id: 'rules', kind: 'warning', body: 'Please read the rules.', allowReply: false };
  const again = { ...rules, id: 'again', body: 'Please read them now.' };
  await control('seed', { people: [{ username: 'robin', notices: [question] }] });
  const page = await as('robin');
  const reply = page.getByLabel('Reply to the Quivel team');
  await reply.fill('No, all quiet.');

  // One notice now comes before the question and one after it. The event carries no payload, so
  // the new state has to be set before it is sent. The half-written reply must not give way to the
  // notice that now stands first.
  await control('set', { people: { robin: { notices: [rules, question, again] } } });
  await control('emit', { to: ['robin'], event: 'notice:new' });
  // The test counts on this failure serving a single request: the second press on Send reply gets
  // through without another answer being set.
  await control('answer', { method: 'POST', path: '/notices/*/reply', status: 500 });
  await page.getByRole('button', { name: 'Send reply' }).click();
  await expect(page.getByText("That didn't send. Check your connection and try again.")).toBeVisible();
  // Escape may neither put the notice away nor empty the field while the reply hasn't arrived.
  await page.keyboard.press('Escape');
  await expect(reply).toHaveValue('No, all quiet.');

  // Begins after the failed attempt, which is why the reply appears once in the list below and not
  // twice.
  const answered = await calls(/^\/notices\//);
  await page.getByRole('button', { name: 'Send reply' }).click();
  await expect(page.getByText('Please read the rules.')).toBeVisible();
  const understood = page.getByRole('button', { name: 'I understand' });
  // The notice that follows has a button of the same name in its place. The second click must not
  // confirm it unread, so it still has to be visible afterwards and take a click of its own.
  await understood.dblclick();
  await expect(page.getByText('Please read them now.')).toBeVisible();
  await understood.click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // The order counts as well: the question goes first, then the two warnings. Confirming a warning
  // sends no text, hence `undefined`.
  expect((await answered()).map(({ path, body }) => [path, body?.body])).toEqual([
    ['/notices/question/reply', 'No, all quiet.'],
    ['/notices/rules/seen', undefined],
    ['/notices/again/seen', undefined],
  ]);
});

test('the keyboard finds a chat from the night side, and closes what is on top first', async ({ as }) => {
  const page = await as('maya');
  await page.getByRole('button', { name: /^Constellations/ }).dblclick();
  await expect(page).toHaveURL(/\/constellations/);
  await expect(page.getByRole('button', { name: 'Back to Quivel', exact: true })).toBeVisible();
  await page.keyboard.press('Control+/');
  const sheet = page.getByRole('dialog', { name: 'Keyboard shortcuts' });
  await expect(sheet.getByLabel('Edit your last message (message box empty): ↑')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(sheet).toBeHidden();
  // One Escape is used up by the sheet; the screen beneath it has to be still there.
  await expect(page).toHaveURL(/\/constellations/);
  // The night side has no chat search, so the shortcut first has to lead back to the chats.
  await page.keyboard.press('Control+k');
  await expect(page).toHaveURL(/\/chats$/);
  await expect(page.getByRole('tab', { name: 'Chats' })).toBeVisible();

  // The wide layout starts on a screen that waits for an OK. The shortcut must get past it, and
  // the focus must end up in the search field and not merely on the right screen.
  const wide = await as('maya', { wide: true, path: '/qr-login/nothing' });
  await expect(button(wide, 'OK')).toBeVisible();
  await wide.keyboard.press('Control+k');
  await expect(wide.getByRole('textbox', { name: 'Find a friend or chat' })).toBeFocused();
});

test('a quick second tap opens nothing twice', async ({ as }) => {
  for (const wide of [false, true]) {
    const page = await as('maya', { wide });
    // Counts the entries of the tab's history. Opening a chat adds one, so 3 has to become 4; with
    // 5, the chat would have been opened twice and Back would seem to do nothing the first time.
    const depth = () => page.evaluate(() => history.length);
    await expect(button(page, /^Priya Raman/)).toBeVisible();
    const before = await depth();
    await button(page, /^Priya Raman/).dblclick();
    await expect(page.getByRole('textbox', { name: 'Message Priya' })).toBeVisible();
    expect(await depth()).toBe(before + 1);
  }
});

test('the second of two taps presses nothing that the first one opened', async ({ as }) => {
  const page = await as('maya');
  // Touches go through the DevTools protocol because it accepts a timestamp for each, which
  // Playwright's own tap doesn't offer.
  const session = await page.context().newCDPSession(page);
  const { x = 0, y = 0 } = (await button(page, 'New chat').boundingBox()) ?? {};
  // The protocol counts in seconds since the epoch, while `Date.now()` gives milliseconds.
  const touched = Date.now() / 1000;
  const tap = async (timestamp: number) => {
    const touchPoints = [{ x: x + 20, y: y + 20 }];
    await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp });
    // A touch ends with no points left, so the list has to be empty here.
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  };
  await tap(touched);
  // One of them has come up under the finger, and the tap would open the chat with them.
  await expect(button(page, /^Rafa/)).toBeInViewport();
  // While the list is still sliding, the second tap could miss the row and the test would pass
  // without proving anything.
  await restingPlace(button(page, /^Rafa/));
  // However long a busy machine took for it.
  await tap(touched + 0.2);
  // Had the second tap reached Rafa, the chat would have opened and this button would be gone.
  await button(page, 'Create group').click();
  await expect(page).toHaveURL(/\/new-group$/);
});

test('what a link opens can’t be pressed before it was seen', async ({ page }) => {
  // Goes on as soon as the response has begun, so that the page is caught while its first buttons
  // are being drawn.
  await page.goto('/register', { waitUntil: 'commit' });
  const meets = await page.evaluate(async () => {
    const find = () => [...document.querySelectorAll('button')].at(-1);
    while (!find()) await new Promise(requestAnimationFrame);
    const { x, y, width, height } = (find() as Element).getBoundingClientRect();
    // Asks what a finger would meet in the middle of the button: for one at 20, 700 of 350 by 50,
    // that is the point 195, 725. Without a button there the chain ends in `undefined`, which is
    // what is expected at first.
    return document.elementFromPoint(x + width / 2, y + height / 2)?.closest('button')?.textContent;
  });
  expect(meets).toBeUndefined();
  // Playwright waits until the button takes clicks, so this also proves that the block is lifted
  // again.
  await page.getByRole('button', { name: 'Create account' }).click();
});

test('what another device of mine has done meanwhile is no question any more', async ({
  as,
  control,
  request,
}) => {
  const { chats, messages } = await control<Seeded>('seed', pair('vera', 'wim', ['Not this one']));
  const { token } = await control<{ token: string }>('session', { username: 'vera' });
  // Acts with vera's own token but past her page, which can learn of it only from the server, as
  // it would from a second device.
  const elsewhere = (method: string, path: string, data?: object) =>
    request.fetch(path, { method, data, headers: { Authorization: `Bearer ${token}` } });
  // Has to be set before the page opens, since the page may ask for the status while loading.
  await control('answer', { method: 'GET', path: '/users/me/status', hold: 'status' });
  const vera = await as('vera');

  // Opened before it's known which one it is.
  const ticked = vera.getByRole('button', { pressed: true });
  await button(vera, 'Your status: online').click();
  await expect(button(vera, 'Away')).toBeVisible();
  await expect(ticked).toHaveCount(0);
  await control('release', { hold: 'status' });
  await expect(ticked).toHaveText('Online');
  await elsewhere('PATCH', '/users/me/status', { status: 'dnd' });
  await expect(ticked).toHaveText(/^Do not disturb/);
  await vera.keyboard.press('Escape');

  await vera.getByRole('button', { name: /^Free to hang/ }).click();
  await expect(button(vera, 'Tell all my friends')).toBeVisible();
  await elsewhere('POST', '/social/hang');
  await expect(button(vera, 'Tell all my friends')).toBeHidden();

  await vera.getByRole('button', { name: /^wim/ }).click();
  await message(vera, 'Not this one').click({ button: 'right' });
  await button(vera, 'Delete').click();
  await expect(vera.getByRole('alertdialog')).toBeVisible();
  // Deletes the very message the open question is about. The question has to go without an answer
  // from vera.
  await elsewhere('DELETE', `/conversations/${chats.chat}/messages/${messages[0]}`);
  await expect(vera.getByRole('alertdialog')).toBeHidden();
  await expect(message(vera, 'Message deleted')).toBeVisible();
});
