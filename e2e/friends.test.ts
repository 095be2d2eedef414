/*
 * Plays the friend features in several browser pages at once, so that what one person does is
 * checked on the screen of the other. The tests seed their people through `control`, open pages
 * for them with `as` and then go by the labels on screen. `control` also scripts or holds back
 * answers and emits events, while `calls` gathers the requests made. Later steps build on the
 * requests, links and blocks that earlier ones left behind.
 */
import type { Page } from '@playwright/test';
import { button, expect, restingPlace, test } from './test';

const tab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name });

test('two people ask, withdraw, refuse and accept, and both see it at once', async ({
  as,
  calls,
  control,
}) => {
  await control('seed', { people: [{ username: 'wren' }, { username: 'otis' }] });
  const [wren, otis] = [
    await as('wren', { path: '/add-friend?q=otis' }),
    await as('otis', { path: '/friends' }),
  ];
  const add = button(wren, 'Add otis');
  const accept = button(otis, "Accept wren's request");

  await add.click();
  await expect(wren.getByText('Friend request sent to otis.')).toBeVisible();
  await expect(wren.getByText('Request sent', { exact: true })).toBeVisible();
  await expect(accept).toBeVisible();

  await button(otis, "Decline wren's request").click();
  // Waiting until the declined request is gone matters: otherwise its old button could satisfy the
  // check that follows the next `add.click()`.
  await expect(accept).toBeHidden();
  await add.click();
  await expect(accept).toBeVisible();

  await button(wren, 'Back').click();
  await tab(wren, 'Friends').click();
  await tab(wren, 'Pending').click();
  await button(wren, 'Cancel request to otis').click();
  await expect(wren.getByText('No requests')).toBeVisible();
  await expect(accept).toBeHidden();

  // Who asks somebody that has asked already is a friend at once.
  await wren.goto('/add-friend?q=otis');
  await add.click();
  const answers = await calls(/requests\/[^/]+\/accept$/);
  await control('answer', { method: 'POST', path: '/friends/requests/*/accept', hold: 'accepting' });
  await accept.click();
  // The first accept is still unanswered here. `force` skips Playwright's wait for an enabled
  // button, so this click is sent even if the first one has disabled it.
  await accept.click({ force: true });
  await control('release', { hold: 'accepting' });
  await expect(otis.getByRole('button', { name: /^wren, / })).toBeVisible();
  await expect(button(wren, 'Message otis')).toBeVisible();
  // Read once both pages show the friendship: the two clicks may have led to one accept request
  // and no more.
  expect(await answers()).toHaveLength(1);
});

test('a friend link opens for whoever has an account, and for who has none yet', async ({
  as,
  calls,
  control,
  page,
  request,
}) => {
  // Iris has a display name of two words so that the checks can tell the places that use the first
  // one alone ("Join Iris") from those that use it whole ("Iris Bell invited you").
  await control('seed', { people: [{ username: 'iris', displayName: 'Iris Bell' }, { username: 'hugo' }] });
  const { token } = await control<{ token: string }>('session', { username: 'iris' });
  const link = await request.get('/friends/link', { headers: { Authorization: `Bearer ${token}` } });
  const path = `/i/${(await link.json()).code}`;

  await page.goto(path);
  await expect(page.getByRole('heading', { name: 'Join Iris on Quivel' })).toBeVisible();
  await button(page, 'Sign up').click();
  await expect(page.getByText("Iris Bell invited you. Sign up and you'll be friends")).toBeVisible();
  await page.goto('/i/nobody-123456');
  await expect(page.getByText("This invite link doesn't work anymore.")).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByText('Welcome back!')).toBeVisible();

  const iris = await as('iris', { path: '/friends' });
  const hugo = await as('hugo', { path });
  // A fault says nothing of the link.
  await control('answer', { method: 'POST', path: '/friends/link/*/accept', status: 500 });
  await button(hugo, 'Add friend').click();
  await expect(hugo.getByText('Something went wrong on our end.')).toBeVisible();
  // No new `control` call is needed, because the scripted 500 serves a single request. The button
  // has to have stayed in place for this second try.
  await button(hugo, 'Add friend').click();
  await expect(hugo.getByRole('heading', { name: 'You and Iris are friends' })).toBeVisible();
  await button(hugo, 'Say hi').click();
  await expect(hugo.getByRole('textbox', { name: 'Message Iris' })).toBeVisible();
  await expect(iris.getByRole('button', { name: /^hugo, / })).toBeVisible();

  // Taken back while it's on screen, it makes no friends, also where the first try gets no answer.
  const asked = await calls(/^\/friends\/link\/[^/]+$/);
  // Counting began just above, so the earlier visits to the same link aren't among the two lookups
  // expected below.
  const maya = await as('maya', { path });
  await expect(button(maya, 'Add friend')).toBeVisible();
  // Once connected, the app asks for it again by itself.
  await expect.poll(async () => (await asked()).length).toBe(2);
  // The link may be reset only after the second lookup has gone out. One that came later could
  // find the link dead and take the button away before maya clicks it.
  await request.post('/friends/link/reset', { headers: { Authorization: `Bearer ${token}` } });
  // `times: 1` aborts just the first try, and does so in the browser, so it never reaches the
  // service. The second one does and gets the refusal.
  await maya.route('**/accept', (route) => route.abort(), { times: 1 });
  await button(maya, 'Add friend').click();
  await expect(maya.getByText("Can't reach Quivel right now.")).toBeVisible();
  await button(maya, 'Add friend').click();
  await expect(maya.getByText("This invite link doesn't work anymore.")).toBeVisible();
});

test('whoever was blocked finds nobody there any more, wherever they look', async ({
  as,
  control,
  request,
}) => {
  const { people, chats } = await control<Record<'people' | 'chats', Record<string, string>>>('seed', {
    people: [{ username: 'xanthe' }, { username: 'rolf' }],
    friendships: [['xanthe', 'rolf']],
    chats: [{ key: 'chat', members: ['xanthe', 'rolf'] }],
  });
  const headersOf = async (username: string) => {
    const { token } = await control<{ token: string }>('session', { username });
    return { Authorization: `Bearer ${token}` };
  };
  const { code } = await (await request.get('/friends/link', { headers: await headersOf('xanthe') })).json();
  const [xanthe, rolf] = [await as('xanthe', { path: '/friends' }), await as('rolf', { path: '/friends' })];
  const friend = rolf.getByRole('button', { name: /^xanthe, / });
  await expect(friend).toBeVisible();

  await xanthe.getByRole('button', { name: /^rolf, / }).click({ button: 'right' });
  await button(xanthe, 'Block').click();
  await expect(xanthe.getByText("rolf won't be able to message you, call you or send friend")).toBeVisible();
  await button(xanthe, 'Block').last().click();
  await expect(friend).toBeHidden();

  await rolf.goto('/add-friend?q=xanthe');
  await expect(rolf.getByText('No one has that username.')).toBeVisible();
  await rolf.goto(`/i/${code}`);
  await expect(rolf.getByText("This invite link doesn't work anymore.")).toBeVisible();
  const headers = await headersOf('rolf');
  for (const [path, data] of [
    ['/friends/requests', { username: 'xanthe' }],
    [`/conversations/${chats.chat}/messages`, { body: 'Hello?' }],
    ['/calls', { conversationId: chats.chat }],
  ] as const) {
    const answer = await request.post(path, { headers, data });
    // The path is compared along with the result so that a failure tells which of the requests
    // went through.
    expect([path, answer.ok()]).toEqual([path, false]);
  }
  expect((await request.get(`/users/${people.xanthe}/profile`, { headers })).ok()).toBe(false);

  await tab(xanthe, 'Blocked').click();
  await button(xanthe, 'Unblock rolf').click();
  await expect(xanthe.getByText('Nobody blocked')).toBeVisible();
  await rolf.goto('/add-friend?q=xanthe');
  // Being offered "Add" again shows that lifting the block doesn't bring the old friendship back.
  await expect(button(rolf, 'Add xanthe')).toBeVisible();
});

test('what somebody looks at further down a list stays there, whoever comes or writes', async ({
  as,
  control,
}) => {
  // Counting from 10 gives pal10 to pal49. With two digits throughout, no name is the beginning of
  // another, so a pattern such as `^pal35` fits one friend.
  const friends = Array.from({ length: 40 }, (_, at) => `pal${at + 10}`);
  const { people, chats } = await control<Record<'people' | 'chats', Record<string, string>>>('seed', {
    people: [
      { username: 'quinn' },
      ...friends.map((username, at) => ({ username, simulated: at === 0 ? null : 'computer' })),
    ],
    friendships: friends.map((username) => ['quinn', username]),
    chats: friends.map((username) => ({ key: username, members: ['quinn', username] })),
  });
  const page = await as('quinn', { path: '/friends' });
  const read = button(page, /^pal35, /);
  const emit = (event: string, payload: object) => control('emit', { to: ['quinn'], event, payload });
  // Scrolls until pal35 is in view, notes where it comes to rest, runs the action and fails if the
  // row has moved by 10 pixels or more. The action must itself wait for something that shows its
  // effect; otherwise the row would be measured before the list has changed.
  const staysWhile = async (action: () => Promise<void>) => {
    // The wheel acts on whatever lies under the pointer, so the pointer has to be over the list
    // first.
    await page.mouse.move(195, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 250);
      await expect(read).toBeInViewport({ timeout: 300 });
    }).toPass();
    const { y } = await restingPlace(read);
    await action();
    expect(Math.abs((await restingPlace(read)).y - y)).toBeLessThan(10);
  };

  await staysWhile(async () => {
    await emit('presence', { userId: people.pal10, status: 'online' });
    await emit('presence', { userId: people.pal35, status: 'online', statusText: 'Back again' });
    await expect(page.getByText('Back again')).toBeVisible();
  });
  await tab(page, 'Chats').click();
  // Emits a message as if the friend had written it, and waits for the tab that counts it. The
  // sender's name doubles as the message id, so a second call needs another sender to count as a
  // new message: pal10 makes 1 new, pal11 makes 2.
  const write = async (from: string, told: string) => {
    const message = { id: from, conversationId: chats[from], senderId: people[from], body: 'Hello' };
    const rest = { createdAt: new Date().toISOString(), reactions: [], attachments: [], mentions: [] };
    await emit('message:new', { message: { ...message, ...rest } });
    await expect(tab(page, told)).toBeVisible();
  };
  await staysWhile(() => write('pal10', 'Chats, 1 new'));

  await page.getByPlaceholder('Find a friend or chat').fill('pal');
  const first = page.getByRole('toolbar', { name: 'Found' }).getByRole('button').first();
  await expect(first).toHaveAccessibleName(/^pal10/);
  await write('pal11', 'Chats, 2 new');
  await expect(first).toHaveAccessibleName(/^pal10/);
});

test('a list goes on scrolling when a friend comes just then', async ({ as, control }) => {
  const friends = Array.from({ length: 20 }, (_, at) => `pal${at + 10}`);
  const { people } = await control<{ people: Record<string, string> }>('seed', {
    people: ['enno', ...friends].map((username) => ({ username })),
    friendships: friends.map((friend) => ['enno', friend]),
  });
  const enno = await as('enno', { path: '/friends' });
  await expect(enno.getByText('Nobody online right now')).toBeVisible();
  const come = (username: string) =>
    control('emit', {
      to: ['enno'],
      event: 'presence',
      payload: { userId: people[username], status: 'online', statusText: null },
    });
  // `slice(1)` leaves out pal10, so 19 friends are online and pal10 can still come while the
  // pointer rests on pal11.
  for (const friend of friends.slice(1)) await come(friend);
  const first = enno.getByText('pal11', { exact: true });
  await first.hover();
  await come('pal10');
  await expect(enno.getByText('pal10', { exact: true })).toBeVisible();
  // Turned once and not retried, on purpose: if the newcomer made the list swallow this movement,
  // pal11 would stay in view and the test would fail.
  await enno.mouse.wheel(0, 600);
  await expect(first).not.toBeInViewport();
});
