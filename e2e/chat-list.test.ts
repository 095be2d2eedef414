/*
 * Checks the list of chats and the friend lists near it: their order, their menus, and that
 * nothing moves under a finger about to tap. Changes come from outside the watched page, through
 * requests with a friend's token, a second page or prepared server answers, and the page has to
 * follow without a reload. `row` finds a chat by its accessible name, `order` reads the list from
 * top to bottom, and `choose` goes through a row's menu. Checks for movement start watching before
 * the change and are awaited after it.
 */
import type { Page } from '@playwright/test';
import { button, expect, field, leavesFingerAlone, pair, test } from './test';

/**
 * Used as display names and chat keys, and in lower case as usernames. The pattern in `order`
 * spells out the same four names, so both have to be changed together.
 */
const FRIENDS = ['Ada', 'Ben', 'Cleo', 'Dana'];

/**
 * The comma ends the name, so a longer name with the same beginning doesn't match. What follows it
 * in the label is the row's state and preview, as in `Cleo, 2 unread, Are you there?`.
 */
const row = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name},`) });

/** The chats from top to bottom, if Tab and a screen reader go through them that way too. */
const order = (page: Page) =>
  page.getByRole('button', { name: /^(Ada|Ben|Cleo|Dana),/ }).evaluateAll((buttons) => {
    // The buttons come in document order, which is the order of Tab. If one stands higher than the
    // one before it, what is seen and what is read out differ. Tops of 120 and 60 give `jumps at
    // 1`, a string that can't equal the expected array and so names the place in the failure. The
    // first button is compared with 0.
    const tops = buttons.map((button) => button.getBoundingClientRect().top);
    const jump = tops.findIndex((top, at) => top < (tops[at - 1] ?? 0));
    return jump < 0 ? buttons.map((button) => button.ariaLabel?.split(',')[0]) : `jumps at ${jump}`;
  });

/**
 * Opens the row's menu with a right click and presses one item. It returns after the press, not
 * once the change is done, so callers poll for the outcome.
 */
async function choose(page: Page, name: string, item: string) {
  // An open chat's name leads to its settings.
  await row(page, name).first().click({ button: 'right' });
  await page.getByRole('button', { name: item }).click();
}

test('the list follows what friends write and what I choose, and takes back what the server refuses', async ({
  as,
  control,
  request,
}) => {
  // `minutesAgo` grows with the index: Ada's message is 1 minute old, Dana's 4. With the newest on
  // top, this gives the starting order Ada, Ben, Cleo, Dana.
  const { chats } = await control<{ chats: Record<string, string> }>('seed', {
    people: [
      { username: 'mara' },
      ...FRIENDS.map((name) => ({ username: name.toLowerCase(), displayName: name })),
    ],
    friendships: FRIENDS.map((name) => ['mara', name.toLowerCase()]),
    chats: FRIENDS.map((name) => ({ key: name, members: ['mara', name.toLowerCase()] })),
    messages: FRIENDS.map((chat, at) => ({ chat, from: chat.toLowerCase(), body: 'Hi', minutesAgo: at + 1 })),
  });
  // Writes as the friend by request, without a page of theirs. The chats were seeded under the
  // display names, so `name` serves as key here and in lower case as username.
  async function write(name: string, body: string) {
    const { token } = await control<{ token: string }>('session', { username: name.toLowerCase() });
    const headers = { Authorization: `Bearer ${token}` };
    await request.post(`/conversations/${chats[name]}/messages`, { headers, data: { body } });
  }
  const page = await as('mara');
  await expect.poll(() => order(page)).toEqual(['Ada', 'Ben', 'Cleo', 'Dana']);

  /** A finger that is lifted where another chat has come up meanwhile. Quicker than a long press on any machine. */
  const touch = (name: string, type: 'pointerdown' | 'click') =>
    row(page, name).evaluate(
      (button, type) =>
        button.dispatchEvent(
          new PointerEvent(type, { pointerType: 'touch', bubbles: true, cancelable: true }),
        ),
      type,
    );
  // The finger comes down on Ben in second place. Cleo's message then lifts her to the top, which
  // puts Ada second, where the finger still is. The click therefore lands on Ada's row, yet the
  // chat that opens must be Ben's.
  await touch('Ben', 'pointerdown');
  await write('Cleo', 'Are you *there*?');
  // Two unread are the seeded `Hi` and this one. The asterisks are markup and must not show in the
  // preview.
  await expect(row(page, 'Cleo')).toHaveAccessibleName('Cleo, 2 unread, Are you there?');
  await expect.poll(() => order(page)).toEqual(['Cleo', 'Ada', 'Ben', 'Dana']);
  await touch('Ada', 'click');
  await expect(field(page)).toHaveAccessibleName('Message Ben');
  await page.goBack();

  // Dana has the oldest message, so only the pin can bring her to the top. She stays there below,
  // even when Ben's new message brings his closed chat back.
  await choose(page, 'Dana', 'Pin to the top');
  await expect.poll(() => order(page)).toEqual(['Dana', 'Cleo', 'Ada', 'Ben']);
  await choose(page, 'Ada', 'Mute…');
  await page.getByRole('button', { name: 'Until I turn it back on' }).click();
  await expect(row(page, 'Ada')).toHaveAccessibleName('Ada, muted, 1 unread, Hi');

  await choose(page, 'Ben', 'Close chat');
  await expect.poll(() => order(page)).toEqual(['Dana', 'Cleo', 'Ada']);
  await write('Ben', 'Still here');
  await expect.poll(() => order(page)).toEqual(['Dana', 'Ben', 'Cleo', 'Ada']);

  // The list can't be fetched either, so the row comes back by itself.
  const refusal = { status: 500, body: { message: 'Not now.' } };
  // Holding the refusal makes the moment before it observable: Cleo's row must be gone while the
  // server is still silent, and return only after the release.
  await control('answer', { method: 'PUT', path: '/conversations/*/close', hold: 'close', ...refusal });
  await control('answer', { method: 'GET', path: '/conversations', ...refusal });
  await choose(page, 'Cleo', 'Close chat');
  await expect.poll(() => order(page)).toEqual(['Dana', 'Ben', 'Ada']);
  await control('release', { hold: 'close' });
  await expect(page.getByText("Couldn't close it")).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(row(page, 'Cleo')).toHaveAccessibleName('Cleo, 2 unread, Are you there?');
});

test('beside the list, another chat takes the place of the open one, and none that of a group I leave', async ({
  as,
}) => {
  const page = await as('maya', { wide: true });
  // A locator is looked up anew at each use, so this stands for whichever chat is open at that
  // moment, and matches nothing when none is.
  const open = page.getByRole('button', { pressed: true });
  // `Leave group` is pressed twice, first in the row's menu and then to confirm. Afterwards the
  // empty place must show, which proves that no neighbouring chat was opened instead.
  async function leave(group: string) {
    await choose(page, group, 'Leave group');
    await page.getByRole('button', { name: 'Leave group' }).click();
    await expect(page.getByText('Pick a chat to open it here.')).toBeVisible();
    await expect(row(page, group)).toBeHidden();
  }
  await expect(page.getByText('Pinned')).toBeInViewport();
  await row(page, 'Priya Raman').click();
  await expect(open).toHaveAccessibleName(/^Priya Raman/);
  // Three presses, one of them on the chat that is already open, and yet a single step back must
  // reach the empty place. Switching chats beside the list may therefore not add steps to the
  // history.
  await open.click();
  await row(page, 'Sam Okafor').click();
  await expect(open).toHaveAccessibleName(/^Sam Okafor/);
  await page.goBack();
  await expect(page.getByText('Pick a chat to open it here.')).toBeVisible();
  await expect(open).toHaveCount(0);

  await row(page, 'Book nook').click();
  await expect(open).toHaveAccessibleName(/^Book nook/);
  await leave('Book nook');

  // The same departure once more, this time with the group's settings open, which have to go as
  // well.
  await row(page, 'Band without a name').click();
  await page.getByRole('button', { name: 'group settings' }).click();
  await expect(page.getByLabel('Group name')).toBeVisible();
  await leave('Band without a name');
});

test('no tap meets somebody else because the rows are pushed just then', async ({ as, control }) => {
  await control('seed', pair('opal', 'finn', ['Are you there?']));
  await control('seed', { people: [{ username: 'kim' }] });
  const opal = await as('opal');
  await expect(row(opal, 'finn')).toBeVisible();
  // Not awaited yet: the watching has to begin before the network goes, as the notice about
  // connecting is what could push the rows. The result is read once that notice is in sight.
  const pushed = leavesFingerAlone(row(opal, 'finn'));
  await opal.context().setOffline(true);
  await expect(opal.getByText('Connecting to Quivel…')).toBeVisible();
  expect(await pushed).toBe(true);
  await opal.context().setOffline(false);

  await opal.goto('/friends');
  await opal.getByRole('tab', { name: 'All', exact: true }).click();
  // The second case watches a call button in the friend list while kim's request comes in. A shift
  // here could make a tap call the wrong person.
  const moved = leavesFingerAlone(button(opal, 'Call finn'));
  const kim = await as('kim', { path: '/add-friend?q=opal' });
  await button(kim, 'Add opal').click();
  expect(await moved).toBe(true);
  await button(opal, "Accept kim's request").click();
  await expect(button(opal, 'Call kim')).toBeVisible();
});

test('no tap calls or asks somebody else because another one has come in before them', async ({
  as,
  control,
}) => {
  const { people } = await control<{ people: Record<string, string> }>('seed', {
    people: ['nell', 'abe', 'bea', 'zuma1', 'zuma2', 'zuma3'].map((username) => ({ username })),
    friendships: [
      ['nell', 'abe'],
      ['nell', 'bea'],
    ],
  });
  const until = new Date(Date.now() + 3_600_000).toISOString();
  // bea is free for the next hour, and only with nell, whose id comes from the seeding. That puts
  // bea's button on nell's page before abe joins in.
  await control('set', { people: { bea: { hang: { until, with: [people.nell] } } } });

  const nell = await as('nell', { path: '/add-friend?q=zuma' });
  await expect(button(nell, 'Add zuma3')).toBeVisible();
  // Adding the first result changes its own row. The third one further down must not move because
  // of it.
  const pushed = leavesFingerAlone(button(nell, 'Add zuma3'));
  await button(nell, 'Add zuma1').click();
  expect(await pushed).toBe(true);

  await nell.goto('/');
  const bea = button(nell, /^bea, free to hang/);
  await expect(bea).toBeVisible();
  // abe announces himself only after the watching has begun, so his arrival beside bea is what
  // gets measured.
  const moved = leavesFingerAlone(bea);
  const abe = await as('abe');
  await button(abe, /^Free to hang/).click();
  await button(abe, 'Tell all my friends').click();
  expect(await moved).toBe(true);
});

test('a menu goes once what it offers is done on another device of mine', async ({ as, control }) => {
  await control('seed', pair('olga', 'pal'));
  // The same person is signed in twice, on a narrow and on a wide page. Both have the menu for the
  // same chat open when one of them uses it.
  const [phone, computer] = [await as('olga'), await as('olga', { wide: true })];
  const rowOf = (page: Page) => button(page, /^pal/).first();
  await rowOf(phone).click({ button: 'right' });
  await rowOf(computer).click({ button: 'right' });
  await button(computer, 'Mute…').click();
  await button(computer, 'For 1 hour').click();
  await expect(button(phone, 'Mute…')).toBeHidden();
  // Opened again, the phone's menu must already offer the opposite, so the other device's change
  // has arrived there and not merely closed the menu.
  await rowOf(phone).click({ button: 'right' });
  await expect(button(phone, /^Unmute/)).toBeVisible();
  // Closes the menu that was opened just for this look, before the tabs are used.
  await phone.keyboard.press('Escape');

  for (const page of [phone, computer]) {
    await page.getByRole('tab', { name: 'Friends' }).click();
    await page.getByRole('tab', { name: 'All' }).click();
    await button(page, 'More options for pal').click();
  }
  // The first press chooses the item in the menu, the second confirms it. On the phone nobody
  // presses anything, and its item must still disappear.
  await button(computer, 'Remove friend').click();
  await button(computer, 'Remove friend').click();
  await expect(button(phone, 'Remove friend')).toBeHidden();
});
