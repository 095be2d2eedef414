/*
 * Runs the service and checks it from outside, by HTTP calls and by the events that sockets hear.
 * Each test starts a service before its first request, with settings of its own where the defaults
 * don't suit, and then signs in people from the seeded world. `ask` speaks as a signed-in person,
 * while `call` is used for sign-in, pages and the `/_controls` addresses that seed, steer and log
 * the service. Where an event is awaited with `next`, the waiting begins before the call that
 * causes it, or the event could pass unheard.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import type { Conversation, Message } from '@/core/records';
import { wait } from '@/core/wait';
import { gameFallback } from '@/rules/games';
import { eventually } from '../test/client';
import { call, connect, next, routes, type SignedIn, signIn, start } from '../test/visitors';

/**
 * Fetches the list anew on each call, so `unreadCount`, `pinnedAt` and the like are those of this
 * moment. Chats without a partner are passed over. When no chat matches, the result is undefined
 * despite its type, and callers that take `id` from it throw.
 */
async function chatWith(me: SignedIn, username: string): Promise<Conversation> {
  const { conversations } = (await me.ask('GET', '/conversations')).json;
  return conversations.find((chat: Conversation) => chat.partner?.username === username);
}

test('a message posted twice with one client id is stored and heard once', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const socket = connect({ token: theo.token, version: '1.0.0' });
  await next(socket, 'connect');
  const heard: Message[] = [];
  socket.on('message:new', ({ message }) => heard.push(message));

  const { id } = await chatWith(maya, 'theo');
  const post = () => maya.ask('POST', `/conversations/${id}/messages`, { body: 'Hello!', clientId: 'a1' });
  // The array's items are evaluated in order, so the second post leaves only after the first has
  // its answer.
  const [first, second] = [await post(), await post()];
  // Serves as a fence: the socket delivers events in order, so a second `message:new` would have
  // come before these fireflies. Without it, `heard` might be checked too early and miss a double.
  const last = next(socket, 'chat:fireflies');
  await maya.ask('POST', `/conversations/${id}/fireflies`, { emoji: '🔥' });
  await last;

  expect(first.json.message).toMatchObject({ body: 'Hello!', clientId: 'a1', event: null });
  // The whole answer must be equal, the message's id included, so a repeated post gets the stored
  // message back.
  expect(second.json).toEqual(first.json);
  expect(heard).toEqual([first.json.message]);
});

test('what I write, and closing the chat, leaves the others’ messages unread, and their lantern alight', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const { id } = await chatWith(maya, 'theo');
  // Starts the count at zero, whatever the seeded chat held unread.
  await maya.ask('POST', `/conversations/${id}/read`);
  const say = async (who: SignedIn, about: Partial<Message>) =>
    (await who.ask('POST', `/conversations/${id}/messages`, about)).json.message as Message;
  const lantern = await say(theo, { body: 'Look up', lantern: true });
  await say(theo, { body: 'Quick!' });
  await say(maya, { body: 'Sent hours ago, in a tunnel' });
  // The two are Theo's lantern and "Quick!". Maya's own later message neither counts nor marks his
  // as read.
  expect((await chatWith(maya, 'theo')).unreadCount).toBe(2);

  await maya.ask('PUT', `/conversations/${id}/close`);
  expect((await chatWith(maya, 'theo')).unreadCount).toBe(0);
  // Theo's view of the same chat: closing cleared Maya's count, but must not move the time up to
  // which she has read.
  const { partnerReadAt } = await chatWith(theo, 'maya');
  // Both are ISO times in UTC, whose order as text is their order in time. Had she no read time at
  // all, the left side would be null and the check would fail.
  expect(partnerReadAt && partnerReadAt < lantern.createdAt).toBe(true);

  const fades = async () => {
    const { messages } = (await theo.ask('GET', `/conversations/${id}/messages`)).json;
    return !!messages.find((one: Message) => one.id === lantern.id).lanternFadeAt;
  };
  // The service does its chores every 1000 ms, so this wait spans a round of them before the
  // lantern is checked to be still alight.
  await wait(1100);
  expect(await fades()).toBe(false);
  // Only this explicit read may start the fading, which is then looked for through `eventually`,
  // as it need not show at once.
  await maya.ask('POST', `/conversations/${id}/read`);
  await eventually(async () => expect(await fades()).toBe(true));
});

test('pages of a chat join without a gap or a double', async () => {
  // 24 messages in pages of 7 make four pages: 7, 7, 7 and 3. The last one is short, so the end
  // isn't hidden by a full page.
  await start({ pageSize: 7 });
  const { chats } = (
    await call('POST', '/_controls/seed', {
      chats: [{ key: 'long', members: ['maya', 'kofi', 'theo'] }],
      messages: [{ chat: 'long', count: 24 }],
    })
  ).json;
  const maya = await signIn('maya');
  const bodies: string[] = [];
  let before = '';
  // Walks from the newest page to the oldest. The first request has no `before`, and each later
  // one names the oldest message seen so far.
  for (let more = true; more; ) {
    const { messages, hasMore, people } = (
      await maya.ask('GET', `/conversations/${chats.long}/messages${before}`)
    ).json;
    expect(people).toHaveLength(3);
    // Messages within a page run from old to new, but the pages come newest first, so each goes in
    // front: 18 to 24, then 11 to 17, 4 to 10 and 1 to 3.
    bodies.unshift(...messages.map(({ body }: Message) => body));
    before = `?before=${messages[0].id}`;
    more = hasMore;
  }
  expect(bodies).toEqual(Array.from({ length: 24 }, (_, i) => `Message ${i + 1}`));
});

test('signing one device out leaves the others, and a lost network signs nobody out', async () => {
  await start();
  // Two sign-ins of one person give two sessions, which stand for two devices.
  const [phone, tablet] = [await signIn('maya'), await signIn('maya')];
  const [onPhone, onTablet] = [phone, tablet].map(({ token }) => connect({ token, version: '1.0.0' }));
  if (!onPhone || !onTablet) throw new Error('No sockets');
  await Promise.all([next(onPhone, 'connect'), next(onTablet, 'connect')]);

  const broken = next(onPhone, 'disconnect');
  // Both sockets are already connected, so these wait for the connections made after the cut.
  const back = Promise.all([next(onPhone, 'connect'), next(onTablet, 'connect')]);
  await call('POST', '/_controls/cut', { username: 'maya' });
  // Socket.IO gives this reason when the connection itself breaks, and its client then connects
  // again by itself. After "io server disconnect", below, it stays away until told to connect.
  expect(await broken).toBe('transport close');
  await back;

  const { sessions } = (await phone.ask('GET', '/account/sessions')).json;
  // `current` marks the session that asks, so the other one is the tablet's. This counts on Maya
  // having no further sessions.
  const other = sessions.find(({ current }: { current: boolean }) => !current);
  const ended = next(onTablet, 'disconnect');
  await phone.ask('DELETE', `/account/sessions/${other.id}`);
  expect(await ended).toBe('io server disconnect');
  expect((await tablet.ask('GET', '/auth/me')).status).toBe(401);
  expect((await phone.ask('GET', '/auth/me')).status).toBe(200);
  expect(onPhone.connected).toBe(true);
});

// Each row fails for one reason only: 9.0.0 is new enough, so the token must be at fault. 1.9.3 is
// below 1.10.0 by number but above it as text, so comparing versions as text would let it in.
test.each([
  ['an unknown token', { token: 'nobody', version: '9.0.0' }, 'unauthorized'],
  ['an old version', { token: 'maya', version: '1.9.3' }, 'update_required'],
])('a connection with %s is refused by name', async (_, auth, reason) => {
  await start({ leastVersion: '1.10.0' });
  const { token } = await signIn('maya');
  // The rows are built before any service runs, so "maya" holds the place of a token that exists
  // only after signing in.
  const socket = connect({ ...auth, token: auth.token === 'maya' ? token : auth.token });
  expect((await next<Error>(socket, 'connect_error')).message).toBe(reason);
});

test('a wrong password signs nobody out, and no success is an empty 200', async () => {
  await start();
  const maya = await signIn('maya');
  const { id } = await chatWith(maya, 'theo');
  // 403 and not 401, which elsewhere in these tests means that the session is over. The path
  // stands beside the status so that a failure names the call.
  for (const path of ['/account/password', '/account/delete', '/account/email', '/account/two-step/off']) {
    const { status, json } = await maya.ask('POST', path, { password: 'wrong', newPassword: 'starlight2' });
    expect([path, status]).toEqual([path, 403]);
    expect(json.message).toBe("That password isn't right.");
  }
  for (const [method, path] of [
    ['PUT', `/conversations/${id}/pin`],
    ['DELETE', `/conversations/${id}/close`],
    ['POST', `/conversations/${id}/read`],
    ['DELETE', '/users/me/avatar'],
    ['POST', '/social/hang'],
  ] as const) {
    const { status, text } = await maya.ask(method, path);
    // A success either has no body and says so with 204, or is a 200 that brings more than one
    // character.
    expect([path, status === 204 || (status === 200 && text.length > 1)]).toEqual([path, true]);
  }
});

test('whatever is sent, the service neither breaks nor signs anybody out, and says what is wrong', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const group = (await maya.ask('GET', '/conversations')).json.conversations.find(
    ({ name }: Conversation) => name === 'Band without a name',
  );
  const [{ id: cid }] = (await maya.ask('GET', '/constellations')).json.constellations;
  const { nebulas } = (await maya.ask('GET', `/constellations/${cid}`)).json.constellation;
  // Real ids by the name of their path parameter, so that calls get past the lookup and reach the
  // code that reads the body. A parameter not listed here gets `own`, below.
  const known: Record<string, string> = {
    cid,
    nid: nebulas[0].id,
    mid: group.lastMessage.id,
    userId: theo.id,
  };
  const strange = [null, -1, '', 'x'.repeat(300), [null], { id: 5 }];
  const names =
    'name body ids userIds to emoji options kind board privacy status statusText quietHours answers roleIds gif poll' +
    ' link action to level mute visibility type template tags sendAt identifier code phone method reason birthday';
  // Six bodies, one for each strange value, which every field name then holds. Fields that a route
  // doesn't know do no harm, so one list serves all routes.
  const bodies = strange.map((value) => Object.fromEntries(names.split(' ').map((name) => [name, value])));

  const wrong: unknown[] = [];
  for (const { method, path } of routes()) {
    // Would end Maya's session, and the calls after it would get 401.
    if (path === '/auth/logout') continue;
    const own = path.startsWith('/conversations') ? group.id : theo.id;
    const real = path.replace(/:(\w+)/g, (_, name) => known[name] ?? own);
    // Each route is tried twice: with ids that exist, and with `%E0%A4%A`, a broken escape that
    // throws when it is decoded.
    for (const address of [real, path.replace(/:\w+/g, '%E0%A4%A')]) {
      const ask = async (body?: unknown) => {
        const { status, json } = await maya.ask(method, address, body);
        // A refusal must explain itself, by a message or by the fields that are wrong.
        const isFine = status < 400 || json?.message || json?.fields;
        // At sign-in, 401 is a proper answer to a wrong password or code. Anywhere else it would
        // mean that Maya has lost her session.
        const signsOut = status === 401 && !path.startsWith('/auth/login');
        if (status >= 500 || signsOut || !isFine) wrong.push([method, path, status, body]);
      };
      // A GET is asked once. Other methods get eight tries at the same time: no body, plain text
      // and the six strange ones. Failures are gathered in `wrong` instead of thrown, so one run
      // shows them all.
      await Promise.all(method === 'GET' ? [ask()] : [undefined, 'text', ...bodies].map(ask));
    }
  }
  // Strange values that were accepted may do their damage only when read back, so these must still
  // answer once all routes are through.
  for (const path of [
    '/users/me/profile',
    '/conversations',
    '/friends',
    '/social',
    `/constellations/${cid}`,
  ]) {
    const { status } = await maya.ask('GET', path);
    if (status !== 200) wrong.push([path, status]);
  }
  expect(wrong).toEqual([]);
});

test('two-step sign-in takes the code that was sent, and only for ten minutes of its own challenge', async () => {
  await start();
  const form = { identifier: 'ines', password: 'starlight1' };
  const { twoStep } = (await call('POST', '/auth/login', form)).json;
  // Asking for the code by another way opens a new challenge with a code of its own.
  const resent = (await call('POST', '/auth/login/resend', { challenge: twoStep.challenge, method: 'sms' }))
    .json;
  expect(resent.twoStep).toMatchObject({ method: 'sms', alternatives: ['email'] });
  const { letters } = (await call('GET', '/_controls/letters')).json;
  // Letters are added at the end, so the last one carries the code of the resent challenge.
  const { code } = letters.at(-1);
  const enter = (challenge: string, typed: string) =>
    call('POST', '/auth/login/code', { challenge, code: typed });

  // The right code with the replaced challenge: 410, because resending ended the first one.
  expect((await enter(twoStep.challenge, code)).status).toBe(410);
  // A wrong code gets 401 but doesn't use the challenge up, as the next line still signs in with
  // it.
  expect((await enter(resent.twoStep.challenge, 'x')).status).toBe(401);
  expect((await enter(resent.twoStep.challenge, code)).json.user.username).toBe('ines');
});

test('people outside a chat learn nothing of it', async () => {
  await start();
  const [maya, rafa] = [await signIn('maya'), await signIn('rafa')];
  const { id, lastMessage } = await chatWith(maya, 'theo');
  // The answer is 404 rather than 403, which would tell Rafa that the chat exists.
  for (const [method, path] of [
    ['GET', `/conversations/${id}/messages`],
    ['POST', `/conversations/${id}/messages`],
    ['GET', `/conversations/${id}/pins`],
    ['PUT', `/conversations/${id}/messages/${lastMessage?.id}/reactions/x`],
    ['POST', `/conversations/messages/${lastMessage?.id}/forward`],
  ] as const) {
    // One body serves both posts: `body` is for the message, `to` for the forwarding.
    const body = method === 'POST' ? { body: 'Hi', to: [id] } : undefined;
    expect([path, (await rafa.ask(method, path, body)).status]).toEqual([path, 404]);
  }
});

test('pages are served from their folder alone, and smaller to who can read that', async () => {
  const home = mkdtempSync(join(tmpdir(), 'quivel-'));
  mkdirSync(join(home, 'pages'));
  writeFileSync(join(home, 'pages', 'index.html'), '<p>Quivel');
  // The text differs from the plain file's, so the answer shows which of the two was served.
  writeFileSync(join(home, 'pages', 'index.html.br'), brotliCompressSync('<p>Quivel, small'));
  writeFileSync(join(home, 'secret.json'), '{}');
  await start({ pages: join(home, 'pages') });
  // URL parsing would fold a plain `/../` away, but an encoded slash keeps the climb inside one
  // segment until the service decodes it. The last path can't be decoded at all and still gets the
  // page.
  const answers = ['/friends', '/..%2fsecret.json', '/%2e%2e%2fsecret.json', '/%E0%A4%A'].map(
    async (path) => {
      // Asking for HTML makes the service treat `/friends` as a page and not as the call of that
      // name. With only gzip accepted, the `.br` file must stay unused.
      const headers = { Accept: 'text/html', 'Accept-Encoding': 'gzip' };
      const { status, text } = await call('GET', path, undefined, undefined, headers);
      return [status, text];
    },
  );
  const page = [200, '<p>Quivel'];
  expect(await Promise.all(answers)).toEqual([page, [404, 'Not found'], [404, 'Not found'], page]);
  const small = await call('GET', '/', undefined, undefined, {
    Accept: 'text/html',
    'Accept-Encoding': 'br',
  });
  expect(small.text).toBe('<p>Quivel, small');
  rmSync(home, { recursive: true });
});

describe('controls', () => {
  test('are closed unless asked for', async () => {
    await start({ controls: false });
    expect((await call('POST', '/_controls/session', { username: 'maya' })).status).toBe(404);
  });

  test('refuse, delay and hold the next calls to a path, and write them down', async () => {
    await start();
    const maya = await signIn('maya');
    const { id } = await chatWith(maya, 'theo');
    const plan = { method: 'PUT', path: '/conversations/*/pin' };
    const pin = () => maya.ask('PUT', `/conversations/${id}/pin`);
    // Unpins first, so that `pinnedAt` is null until a pin really goes through.
    await maya.ask('DELETE', `/conversations/${id}/pin`);
    // Remembers where the log ends, so that only later calls are read from it.
    const since = (await call('GET', '/_controls/log')).json.next;

    // A plan with a status answers in place of the route, so the chat stays unpinned.
    await call('POST', '/_controls/answer', { ...plan, status: 409, body: { message: 'Not now' } });
    expect(await pin()).toMatchObject({ status: 409, json: { message: 'Not now' } });
    expect((await chatWith(maya, 'theo')).pinnedAt).toBeNull();

    // A plan without a status only delays: the call runs once "pin" is released.
    await call('POST', '/_controls/answer', { ...plan, hold: 'pin' });
    // Not awaited here, since the answer can come only after the release below.
    const held = pin();
    expect((await chatWith(maya, 'theo')).pinnedAt).toBeNull();
    await call('POST', '/_controls/release', { hold: 'pin' });
    expect((await held).status).toBe(204);
    expect((await chatWith(maya, 'theo')).pinnedAt).not.toBeNull();

    const { entries } = (await call('GET', `/_controls/log?since=${since}`)).json;
    // Reading the chat list is logged too, so only the PUTs are kept. Calls to `/_controls` never
    // enter the log.
    expect(
      entries
        .filter(({ method }: { method: string }) => method === 'PUT')
        .map(({ user, status }: { user: string; status: number }) => [user, status]),
    ).toEqual([
      ['maya', 409],
      ['maya', 204],
    ]);
  });

  test('set an announcement, which everybody hears of', async () => {
    await start();
    const maya = await signIn('maya');
    const socket = connect({ token: maya.token, version: '1.0.0' });
    await next(socket, 'connect');
    const heard = next(socket, 'announcement');
    const announcement = { id: 'a1', tone: 'important', body: 'Cake at noon' };
    await call('POST', '/_controls/set', { announcement });
    await heard;
    // The event reaches those connected now; this call is how the announcement is found later.
    expect((await maya.ask('GET', '/notices')).json.announcement).toEqual(announcement);
  });

  test('pause the service for everybody, and end the pause', async () => {
    await start();
    const maya = await signIn('maya');
    await call('POST', '/_controls/set', { paused: { message: 'Back at noon' } });
    expect(await maya.ask('GET', '/friends')).toMatchObject({
      status: 503,
      json: { error: 'paused', message: 'Back at noon' },
    });
    // The status must be readable during a pause, and without signing in.
    expect((await call('GET', '/status')).json).toMatchObject({ paused: true, message: 'Back at noon' });
    // Controls have to answer while the service is paused, or this call couldn't end it.
    await call('POST', '/_controls/set', { paused: null });
    expect((await call('GET', '/status')).json).toEqual({ paused: false });
    expect((await maya.ask('GET', '/friends')).status).toBe(200);
  });
});

test('a known link gets its preview, unless its message was deleted meanwhile', async () => {
  await start();
  const maya = await signIn('maya');
  const { id } = await chatWith(maya, 'theo');
  const socket = connect({ token: maya.token, version: '1.0.0' });
  await next(socket, 'connect');
  const updated: Message[] = [];
  socket.on('message:updated', ({ message }) => updated.push(message));
  const body = 'https://bakers.example/cinnamon';
  const post = async () => (await maya.ask('POST', `/conversations/${id}/messages`, { body })).json.message;
  // Both carry the same link, so the deletion alone can explain why one gets no preview.
  const [gone, kept] = [await post(), await post()];
  await maya.ask('DELETE', `/conversations/${id}/messages/${gone.id}`);
  // `toMatchObject` also compares the lengths of arrays, so a preview for the deleted message, as
  // a third update, would fail this.
  await eventually(() =>
    expect(updated).toMatchObject([
      { id: gone.id, deleted: true },
      { id: kept.id, linkPreview: { siteName: 'Flour Everywhere' } },
    ]),
  );
});

test('a search finds what people wrote, and no lines about calls, names and photos', async () => {
  await start();
  const maya = await signIn('maya');
  const find = async (text: string) =>
    (await maya.ask('GET', `/conversations/messages/search?q=${encodeURIComponent(text)}`)).json.results;
  const { messages } = (
    await call('POST', '/_controls/seed', {
      messages: [
        { chat: 'maya+theo', from: 'theo', body: 'Zeppelin photo', event: { type: 'photo', removed: false } },
        { chat: 'maya+theo', from: 'theo', body: 'A zeppelin!' },
        { chat: 'maya+theo', from: 'theo', body: gameFallback('trivia') },
      ],
    })
  ).json;
  // Seeded ids come back in the order in which the messages were given, so `[1]` is "A zeppelin!".
  expect((await find('zeppelin')).map(({ id }: Message) => id)).toEqual([messages[1]]);
  expect((await find('started trivia')).map(({ id }: Message) => id)).toContain(messages[2]);
  expect(await find('newest')).toEqual([]);
});

test('a poll has two to six different answers', async () => {
  await start();
  const maya = await signIn('maya');
  const { id } = await chatWith(maya, 'theo');
  const ask = async (options: string[]) =>
    (await maya.ask('POST', `/conversations/${id}/polls`, { question: 'Tea?', options })).status;
  const choices = (number: number) => Array.from({ length: number }, (_, i) => `${i}`);
  // In turn: too few, the same answer twice once spaces are trimmed, one of 121 characters, too
  // many, and the most allowed.
  const tries = [choices(1), ['Yes', 'Yes '], ['Yes', 'x'.repeat(121)], choices(7), choices(6)];
  expect(await Promise.all(tries.map(ask))).toEqual([400, 400, 400, 400, 200]);
});

test('whoever is free to hang with all friends is so with a new one, too, but not after choosing some', async () => {
  await start();
  // New people with known friendships: Lea has none yet, and Jon is already a friend of Ida, whom
  // he chooses below.
  await call('POST', '/_controls/seed', {
    people: ['ida', 'jon', 'kay', 'lea'].map((username) => ({ username })),
    friendships: [
      ['ida', 'kay'],
      ['jon', 'kay'],
      ['jon', 'ida'],
    ],
  });
  const [ida, jon, lea] = [await signIn('ida'), await signIn('jon'), await signIn('lea')];
  // Without `userIds` Ida is free for all her friends, while Jon names only her.
  await ida.ask('POST', '/social/hang');
  await jon.ask('POST', '/social/hang', { userIds: [ida.id] });
  // Lea befriends both in the same way and after they began, so only their choice can make the
  // difference.
  for (const friend of [ida, jon]) {
    await lea.ask('POST', '/friends/requests', { username: friend === ida ? 'ida' : 'jon' });
    await friend.ask('POST', `/friends/requests/${lea.id}/accept`);
  }
  const { hanging } = (await lea.ask('GET', '/social')).json;
  expect(hanging.map(({ userId }: { userId: string }) => userId)).toEqual([ida.id]);
});
