/*
 * Drives a real client against a local service, loses, delays or repeats answers on the way, and
 * then counts what stands on the service's side. `arrive` builds the situation, and the tables
 * `MAKERS` and `ALIKE` turn it into presses with a matching count, which the tests run under
 * different kinds of trouble. `steer` disturbs a single matching answer at the service, whereas
 * `openNetwork` puts a bad line between client and service that stays bad until told otherwise.
 * The service's state is shared, so counts are compared with one taken just before the first
 * press.
 */
import { accountNamed } from '../../service/people/state';
import { STICKER, sticker } from '../../service/world/drawings';
import { openNetwork } from '../../test/badNetwork';
import { eventually, localService, openClient } from '../../test/client';
import type { ConstellationDetail, Nebula } from './constellationRecords';
import type { ApiResult } from './http';
import type { Message } from './records';
import { wait } from './wait';

const { address, calls, steer, signIn, sessionOf, state } = localService();

type Client = Awaited<ReturnType<typeof signIn>>;
type Here = {
  me: Client;
  friends: string[];
  cx: ConstellationDetail;
  chatId: string;
  forum: Nebula;
  message: Message;
};
/** What the user presses, and the call that it leads to. */
type Press = { post: string; press: () => Promise<ApiResult | boolean | string | null>; count: () => number };

/**
 * Unwraps a call that only prepares a test. A failure there throws with its own message, instead
 * of turning up later as a wrong count.
 */
const ok = <T>(result: ApiResult<T>): T => {
  if (!result.ok) throw new Error(result.message);
  return result.data;
};

const HOUR = 3_600_000;
const OVERVIEW: Omit<Parameters<Client['found']>[0], 'name'> = {
  description: null,
  visibility: 'invite',
  type: null,
  tags: [],
  template: 'gaming',
};

const KEY = {
  name: 'Owl',
  roleId: null,
  scopes: [],
  postNebulaIds: [],
  readNebulaIds: [],
  allowedIps: [],
  lifetime: 'never',
} as const satisfies Parameters<Client['makeKey']>[1];

/**
 * Gives every arrival a username of its own (`maker1`, `maker2` and so on), so that what one test
 * leaves on an account can't be counted in another.
 */
let names = 0;

/** Somebody in a direct chat with a message in it, and in a constellation of their own with a forum. */
async function arrive(through = ''): Promise<Here> {
  const username = `maker${++names}`;
  await steer('seed', {
    people: [{ username }],
    friendships: [
      [username, 'theo'],
      [username, 'nora'],
    ],
  });
  // `through` is the address of a bad network, or empty for none. Only this client goes through
  // it; the sessions of the two friends are asked for without it.
  const me = await signIn(username, through);
  // The order matters to the tables: the first friend is theo, who has the direct chat, and the
  // second is nora, with whom no chat is open yet.
  const friends = [(await sessionOf('theo')).user.id, (await sessionOf('nora')).user.id];
  const { id: chatId } = ok(await me.api.openDm(friends[0] ?? ''));
  await me.refreshConversations();
  const message = ok(await me.api.sendMessage(chatId, { body: 'Hello' }));
  await steer('seed', { constellations: [{ name: `Home of ${username}`, owner: username, forum: true }] });
  // The constellation was seeded behind the client's back, after it had signed in. Its id is read
  // from the cards below, so they have to be fetched first.
  await me.refreshCards();
  const cx = ok(await me.cx.get(me.useCx.getState().cards[0]?.id ?? '')).constellation;
  me.putDetail(cx);
  // The cast holds because the constellation was seeded with `forum: true`. Without that, `find`
  // would give undefined and the type would hide it.
  const forum = cx.nebulas.find(({ kind }) => kind === 'forum') as Nebula;
  return { me, friends, cx, chatId, forum, message };
}

const chat = (id: string) => state().chats.get(id);
/**
 * Reads the service's own record. `cx` is a copy from the time of arrival and wouldn't show what a
 * press has added.
 */
const home = ({ cx }: Here) => state().constellations.get(cx.id);
const written = (id: string, isIt: (message: Message) => unknown) =>
  chat(id)?.messages.filter(isIt).length ?? 0;

/** Whatever makes something that would stand there twice. */
const MAKERS: [string, (here: Here) => Press][] = [
  [
    'a group',
    ({ me, friends }) => ({
      post: '/conversations/group',
      press: () => me.makeGroup(friends, 'Twice?'),
      count: () => [...state().chats.values()].filter(({ name }) => name === 'Twice?').length,
    }),
  ],
  [
    'a message for later',
    ({ me, chatId }) => {
      // "In 1 hour" is another time by the next press.
      let presses = 0;
      return {
        post: '/conversations/*/scheduled',
        // The first press asks for an hour from now and the second for another second on top. The
        // time therefore can't be what tells that both are the same wish.
        press: () => me.sendLater(chatId, 'Good morning', Date.now() + HOUR + 1000 * presses++),
        count: () => chat(chatId)?.scheduled.length ?? 0,
      };
    },
  ],
  [
    'a forwarded message and its note',
    ({ me, chatId, message }) => ({
      post: '/conversations/messages/*/forward',
      press: () => me.forwardOnce(message, [chatId], 'Look'),
      count: () => written(chatId, ({ forwarded }) => forwarded),
    }),
  ],
  [
    'a poll',
    ({ me, chatId }) => ({
      post: '/conversations/*/polls',
      // The poll goes by its chat and the word `poll` as a wish, and by its question when it's
      // looked for among the messages.
      press: () =>
        me.postOnce(
          chatId,
          ['poll'],
          ({ poll }) => poll?.question === 'When?',
          () => me.api.createPoll(chatId, 'When?', ['Now', 'Later'], false),
        ),
      count: () => written(chatId, ({ poll }) => poll),
    }),
  ],
  [
    'a constellation',
    ({ me }) => ({
      post: '/constellations',
      press: () => me.found({ ...OVERVIEW, name: 'Twice?' }, null),
      count: () => [...state().constellations.values()].filter(({ name }) => name === 'Twice?').length,
    }),
  ],
  [
    'a role',
    (here) => ({
      post: '/constellations/*/roles',
      press: () => here.me.newRole(here.cx),
      count: () => home(here)?.roles.filter(({ name }) => name === 'New role').length ?? 0,
    }),
  ],
  [
    'a category',
    (here) => ({
      post: '/constellations/*/categories',
      press: () =>
        here.me.addPart(here.cx, 'categories', { name: 'Games' }, () =>
          here.me.cx.addCategory(here.cx.id, 'Games'),
        ),
      count: () => home(here)?.categories.filter(({ name }) => name === 'Games').length ?? 0,
    }),
  ],
  [
    'a key, with a secret that I see',
    (here) => ({
      post: '/constellations/*/integrations/keys',
      press: async () => {
        // The secret has to come out of the press, not just the key: a result without one counts
        // as a failure, even if the service holds the key.
        const result = await here.me.makeKey(here.cx.id, KEY, 'starlight1');
        return result.ok && result.data.secret;
      },
      count: () => home(here)?.keys.length ?? 0,
    }),
  ],
  [
    'an invite link',
    (here) => ({
      post: '/constellations/*/links',
      press: () => here.me.makeLink(here.cx.id, '7d'),
      count: () => home(here)?.links.length ?? 0,
    }),
  ],
  [
    'a signal',
    ({ me, cx, forum }) => ({
      post: '/constellations/*/nebulas/*/threads',
      press: () => me.postSignal(cx.id, forum, { title: 'Help', message: 'It broke', tagIds: [] }),
      count: () => chat(forum.conversationId)?.threads.size ?? 0,
    }),
  ],
  [
    'the opening message of a signal',
    ({ me, cx, forum }) => ({
      post: '/conversations/*/messages',
      // The same press as in the case before, but here it's the second of its two calls that goes
      // wrong. Counting messages over all threads catches both a second thread with a message and
      // a second message in the same thread.
      press: () => me.postSignal(cx.id, forum, { title: 'Help', message: 'It broke', tagIds: [] }),
      count: () =>
        [...(chat(forum.conversationId)?.threads.values() ?? [])].flatMap(({ messages }) => messages).length,
    }),
  ],
  [
    'a friend request',
    ({ me }) => ({
      post: '/friends/requests',
      press: () => me.askToBeFriends('Priya'),
      count: () => accountNamed(state(), me.useSession.getState().user?.username ?? '')?.asked.size ?? 0,
    }),
  ],
  [
    'a new friend link',
    ({ me }) => {
      const account = accountNamed(state(), me.useSession.getState().user?.username ?? '');
      // A reset replaces the link, so its number stays the same and the different ones seen are
      // counted instead. The set starts with one; a reset makes it two, and a needless second
      // reset would make it three.
      const links = new Set([account?.link]);
      // Taken once, before the first press, so that a repeated press names the old link again, as
      // a screen would that never heard of the new one.
      const { code = '' } = account?.link ?? {};
      return {
        post: '/friends/link/reset',
        press: async () => {
          // Null means that there was no problem, the reverse of what `isDone` takes null for,
          // hence the boolean.
          const problem = await me.resetFriendLink(code);
          links.add(account?.link);
          return problem === null;
        },
        count: () => links.size,
      };
    },
  ],
  [
    'the word that I have time',
    ({ me }) => {
      const account = accountNamed(state(), me.useSession.getState().user?.username ?? '');
      return {
        post: '/social/hang',
        press: () => me.hangOut(),
        // This is a state and not a list, so the count can't go beyond one. What the case shows is
        // that the press reports success once the state is there.
        count: () => (account?.hang ? 1 : 0),
      };
    },
  ],
  [
    'a reply to the team',
    ({ me }) => {
      const account = accountNamed(state(), me.useSession.getState().user?.username ?? '');
      // Put straight into the service's state, before the count is first taken. The count turns
      // from 0 to 1 when the list is empty, so this must be the account's only notice.
      account?.notices.push({ id: 'asked', kind: 'message', body: 'All well?', allowReply: true });
      return {
        post: '/notices/*/reply',
        press: () => me.replyToTeam('asked', 'Yes'),
        count: () => (account?.notices.length === 0 ? 1 : 0),
      };
    },
  ],
];

/**
 * Brings the different answers of the presses to one: an object counts by its `ok`, a string such
 * as a secret counts if it isn't empty, and null or false means failure.
 */
const isDone = (answer: Awaited<ReturnType<Press['press']>>) =>
  answer !== null && typeof answer === 'object' ? answer.ok : Boolean(answer);

// Only the answer to the making call is lost, and the look that follows gets through. One press is
// therefore enough to report success, without a second try by the user.
test.each(MAKERS)('%s, when its answer is lost: there is one', async (_, maker) => {
  const { post, press, count } = maker(await arrive());
  const before = count();
  await steer('answer', { method: 'POST', path: post, lost: true });
  expect(isDone(await press())).toBe(true);
  expect(count()).toBe(before + 1);
});

test.each(MAKERS)('%s, asked for again once the connection is back: there is one', async (_, maker) => {
  const network = await openNetwork(address(), () => 0);
  const { press, count } = maker(await arrive(network.address));
  const before = count();
  // From here on every answer is lost, that of the look included. The press can't find out what
  // happened and has to report failure, although the thing was made.
  network.be({ answerLost: 1 });
  expect(isDone(await press())).toBe(false);
  network.be({});
  // The wish is still remembered as unsure, so this press looks first, finds the thing of the
  // first one and makes nothing.
  expect(isDone(await press())).toBe(true);
  expect(count()).toBe(before + 1);
  network.close();
});

test.each(MAKERS)(
  '%s, asked for again while the first answer takes its time: there is one',
  async (_, maker) => {
    const { press, count } = maker(await arrive());
    const before = count();
    // Both presses start before either has an answer. The second finds the wish in `running` and
    // gets the same promise, so both succeed with one thing made.
    const answers = await Promise.all([press(), press()]);
    expect(answers.map(isDone)).toEqual([true, true]);
    expect(count()).toBe(before + 1);
  },
);

// Each row names an action, the call whose answer is held back, and how the action is started.
// That call needn't be the one that does the work: `makeKey` is held at a GET that it makes
// before.
test.each<[string, string, string, (here: Here) => Promise<unknown>]>([
  ['made', 'POST', '/conversations/group', ({ me, friends }) => me.makeGroup(friends, 'Secret plans')],
  [
    'removed',
    'DELETE',
    '/friends/*',
    ({ me, friends }) => me.doSurely(() => me.api.removeFriend(friends[0] ?? '')),
  ],
  [
    'mailed',
    'POST',
    '/friends/invite',
    ({ me }) => me.doUnseen(() => me.api.inviteFriend('pa@example.com'), ''),
  ],
  ['muted', 'PUT', '/connections/muted-live/*', ({ me }) => me.setLiveAlertsMuted('sam', true)],
  ['read', 'POST', '/constellations/*/read', ({ me, cx }) => me.markRead(cx.id)],
  ['mailed again', 'POST', '/account/email/verify', ({ me }) => me.resendConfirm()],
  [
    'sent flying',
    'POST',
    '/conversations/*/fireflies',
    ({ me, message }) => {
      // The message is fresh and has no reactions, so the user's own is put on a copy here instead
      // of being made on the service.
      const reactions = [{ emoji: '🔥', userIds: [me.useSession.getState().user?.id ?? ''] }];
      return me.sendFireflies({ ...message, reactions }, '🔥');
    },
  ],
  [
    'played',
    'POST',
    '/conversations/*/messages/*/move',
    ({ me, message }) => me.playMove(message, { reveal: true }),
  ],
  [
    'paused',
    'POST',
    '/calls/*/watch/control',
    ({ me }) => {
      // No call is really going on. The two stores are only set so that there's a connection and a
      // call id to send the command for.
      me.useStore.setState({ connected: true });
      me.useWatchStore.setState({ callId: 'call' });
      return me.controlWatch('pause');
    },
  ],
  [
    'begun as a signal',
    'POST',
    '/constellations/*/nebulas/*/threads',
    ({ me, cx, forum }) => me.postSignal(cx.id, forum, { title: 'Help', message: 'It broke', tagIds: [] }),
  ],
  [
    'looked up for a key',
    'GET',
    '/constellations/*/integrations',
    ({ me, cx }) => me.makeKey(cx.id, KEY, 'starlight1'),
  ],
  ['given a picture', 'DELETE', '/constellations/*/icon', ({ me, cx }) => me.saveIcon(cx.id, null)],
  [
    'marked read in a menu',
    'POST',
    '/conversations/*/read',
    ({ me, cx, forum }) => {
      // The promise of the menu is kept and not awaited, because the choice on the next line is
      // what lets it go on.
      const menu = me.nebulaMenu(cx, forum, { x: 0, y: 0, w: 9, h: 9 }, null);
      me.useContextMenu.getState().pending?.answer('read');
      return menu;
    },
  ],
  ['unlinked', 'DELETE', '/connections/*', ({ me }) => me.unlink('twitch')],
  ['linked', 'POST', '/connections/*/start', ({ me }) => me.startLinking('twitch')],
  ['synced', 'POST', '/connections/steam/sync', ({ me }) => me.syncGames()],
  ['shared', 'GET', '/friends/link', ({ me }) => me.shareFriendLink()],
])(
  'who has signed out before something was %s hears nothing of it, nor does the next one',
  async (_, method, path, press) => {
    const here = await arrive();
    const heard = jest.fn();
    // Records from here on, so the many calls of `arrive` aren't among those counted below.
    const asked = await calls();
    await steer('answer', { method, path, late: true, hold: 'late' });
    // Not awaited on purpose: the promise is meant to stay pending for good, and waiting for it
    // would hang the test.
    press(here).then(heard);
    // The call has to reach the service before the sign-out. Otherwise there would be no late
    // answer to test.
    await eventually(async () => expect(await asked()).toHaveLength(1));
    await here.me.endSessionLocally();
    const { token, user } = await sessionOf('theo');
    // Somebody else is signed in on the same client before the answer is let go, so it arrives in
    // the middle of the next session.
    await here.me.startSession(token, user, false);
    await steer('release', { hold: 'late' });
    // A full round trip after the release gives the late answer time to arrive. It's a GET in
    // theo's name, which is why the check below leaves GETs out.
    await here.me.refreshConversations();
    // That nothing happens can't be waited for with `eventually`, which would pass at once, so
    // some fixed time has to go by.
    await wait(100);
    expect(heard).not.toHaveBeenCalled();
    // Nor is anything done in their name.
    expect((await asked()).filter(({ user, method }) => user === 'theo' && method !== 'GET')).toEqual([]);
    expect(here.me.useOverlayStack.getState().stack).toEqual([]);
  },
);

/** Two wishes whose things look alike. */
type Alike = { wishes: [Press['press'], Press['press']]; count: Press['count'] };

/**
 * The two wishes differ in just one thing, such as a name or a lifetime. If that were left out of
 * the wish or the look, the second thing would pass for the first.
 */
const ALIKE: [string, (here: Here) => Alike | Promise<Alike>][] = [
  [
    'a message that is forwarded',
    async ({ me, chatId, friends }) => {
      const text = ok(await me.api.sendMessage(chatId, { body: 'The party is off!' }));
      const other = ok(await me.api.sendMessage(chatId, { body: 'Pears' }));
      const { id: to } = ok(await me.api.openDm(friends[1] ?? ''));
      return {
        wishes: [() => me.forwardOnce(text, [to], ''), () => me.forwardOnce(other, [to], '')],
        count: () => chat(to)?.messages.length ?? 0,
      };
    },
  ],
  [
    'a group of the same people',
    ({ me, friends }) => ({
      wishes: [() => me.makeGroup(friends, 'Surprise'), () => me.makeGroup(friends, 'Book club')],
      // Counts every chat of the service, which works as long as nothing but the two wishes opens
      // one after the first count.
      count: () => state().chats.size,
    }),
  ],
  [
    'an invite link',
    (here) => ({
      wishes: [() => here.me.makeLink(here.cx.id, '1d'), () => here.me.makeLink(here.cx.id, 'never')],
      count: () => home(here)?.links.length ?? 0,
    }),
  ],
  [
    'a sticker',
    ({ me, chatId }) => {
      const ownerId = me.useSession.getState().user?.id ?? '';
      for (const emoji of ['🍐', '🦉'])
        state().stickers.set(emoji, { ownerId, ...sticker(emoji), ...STICKER });
      // The condition accepts any sticker, so the owl's message fits the pear's wish too. When the
      // pear is asked for again, only the record of what has already answered another wish keeps
      // the two apart.
      const send = (id: string) => () =>
        me.postOnce(
          chatId,
          [id],
          ({ attachments }) => attachments.some(({ sticker }) => sticker),
          () => me.api.sendSticker(id, chatId),
        );
      return {
        wishes: [send('🍐'), send('🦉')],
        count: () => chat(chatId)?.messages.length ?? 0,
      };
    },
  ],
];

test.each(ALIKE)('%s that never got through isn’t mistaken for the next one', async (_, open) => {
  const network = await openNetwork(address(), () => 0);
  const {
    wishes: [first, second],
    count,
  } = await open(await arrive(network.address));
  const before = count();
  // Here the call itself is lost, so nothing is made. The client can't tell that from a lost
  // answer and remembers the wish as unsure.
  network.be({ callLost: 1 });
  expect(isDone(await first())).toBe(false);
  network.be({});
  expect(isDone(await second())).toBe(true);
  expect(count()).toBe(before + 1);
  // The look now sees the second thing, which resembles the first. It must not be taken for it:
  // the count goes from one more to two more.
  expect(isDone(await first())).toBe(true);
  expect(count()).toBe(before + 2);
  network.close();
});

test.each([
  ['the signal', '/constellations/*/nebulas/*/threads'],
  ['its opening message', '/conversations/*/messages'],
])('a signal whose words were changed after the answer for %s was lost has the new ones', async (_, post) => {
  const { me, cx, forum } = await arrive();
  // Posts the draft as the client holds it after the change, the way a form would, and not a
  // separate copy of the words.
  const write = (message: string) => {
    me.changeDraft(forum, { title: 'Help', message });
    return me.postSignal(cx.id, forum, me.writingIn(forum.conversationId).signal as never);
  };
  await steer('answer', { method: 'POST', path: post, lost: true });
  // The look is lost as well. Otherwise the first press would find the signal and succeed, and
  // there would be no second press with other words.
  await steer('answer', { method: 'GET', path: '/constellations/*/nebulas/*/threads', lost: true });
  expect(await write('It broke')).toMatchObject({ ok: false });
  expect(await write('It broke again')).toMatchObject({ ok: true });
  const signals = [...(chat(forum.conversationId)?.threads.values() ?? [])];
  // One thread with one message: the earlier attempt is neither left standing beside the new
  // signal nor kept with its old words.
  expect(signals.map(({ messages }) => messages.map(({ body }) => body))).toEqual([['It broke again']]);
});

test.each([
  ['the signal', '/constellations/*/nebulas/*/threads'],
  ['its opening message', '/conversations/*/messages'],
])('what is written while the answer for %s takes its time is another signal', async (_, post) => {
  const { me, cx, forum } = await arrive();
  const sent = { title: 'Help', message: 'It broke', tagIds: [] };
  const next = { title: 'Thanks', message: 'It works', tagIds: [] };
  const asked = await calls();
  await steer('answer', { method: 'POST', path: post, late: true, hold: 'slow' });
  me.changeDraft(forum, sent);
  const posted = me.postSignal(cx.id, forum, sent);
  // Compares the last part of the path only, since the pattern has stars where the real path has
  // ids. Waiting for `messages` lets the earlier `threads` call pass, so the draft changes during
  // the call that is held.
  const isAsked = ({ path }: { path: string }) => path.split('/').at(-1) === post.split('/').at(-1);
  await eventually(async () => expect((await asked()).some(isAsked)).toBe(true));
  me.changeDraft(forum, next);
  await steer('release', { hold: 'slow' });
  expect(await posted).toMatchObject({ ok: true });
  const signals = [...(chat(forum.conversationId)?.threads.values() ?? [])];
  expect(signals.map(({ messages }) => messages.map(({ body }) => body))).toEqual([['It broke']]);
  // A finished post may clear only the draft that it sent. What was written in the meantime has to
  // be still there.
  expect(me.writingIn(forum.conversationId).signal).toEqual(next);
});

test.each([
  ['is lost', 'at once', 1],
  ['and the next ones are lost', 'at the second try', 2],
])('an account, when its answer %s: whoever signed up is in it %s', async (_, __, tries) => {
  const network = await openNetwork(address(), () => 0);
  const newcomer = openClient(network.address);
  const username = `newcomer${tries}`;
  const form = { username, displayName: 'New', email: `${username}@example.com`, password: 'starlight1' };
  // The same form goes out at each try. The first may already have made the account, so the second
  // has to lead into it and not stumble over a name that's taken.
  const signUp = () => newcomer.register({ ...form, birthday: '2001-03-04', acceptTerms: true });
  if (tries === 1) await steer('answer', { method: 'POST', path: '/auth/register', lost: true });
  else {
    network.be({ answerLost: 1 });
    expect((await signUp()).ok).toBe(false);
    network.be({});
  }
  expect(await signUp()).toMatchObject({ ok: true, user: { username } });
  await newcomer.endSessionLocally();
  network.close();
});

test('what was deleted though the answer was lost counts as deleted', async () => {
  const { me, chatId, cx } = await arrive();
  await me.sendLater(chatId, 'Never mind', Date.now() + HOUR);
  const id = ok(await me.api.listScheduled(chatId))[0]?.id ?? '';
  await steer('answer', { method: 'DELETE', path: '/conversations/*/scheduled/*', lost: true });
  // The first call deletes and its answer is lost. About a second later `doSurely` asks again,
  // gets `not_found` and turns that into success with null.
  expect(await me.doSurely(() => me.api.deleteScheduled(chatId, id))).toEqual({ ok: true, data: null });
  // Nothing is lost this time, so `not_found` is a plain answer and is passed on. It only means
  // success after a lost answer.
  expect(await me.doSurely(() => me.api.deleteScheduled(chatId, id))).toMatchObject({ error: 'not_found' });

  const made = ok(await me.cx.addRole(cx.id, { name: 'Cook', color: 'green', permissions: [] }));
  const role = made.constellation.roles.find(({ name }) => name === 'Cook')?.id ?? '';
  await steer('answer', { method: 'DELETE', path: '/constellations/*/roles/*', lost: true });
  // The success that comes out of the retry carries null and no constellation, and `runDetail` has
  // to accept that as done.
  expect(await me.runDetail(me.doSurely(() => me.cx.removeRole(cx.id, role)))).toBe(true);
});

test('of what nobody can look up, it says that it may have been sent, unless there was no connection', async () => {
  const { me } = await arrive();
  const invite = () => me.doUnseen(() => me.api.inviteFriend('juno@example.com'), 'It may have been sent.');
  const lose = () => steer('answer', { method: 'POST', path: '/friends/invite', lost: true });
  await lose();
  // The client doesn't count as connected yet, so `doUnseen` leaves the usual message: without a
  // connection nothing was sent.
  expect(await invite()).toMatchObject({ message: me.UNREACHABLE });
  me.useStore.setState({ connected: true });
  await lose();
  expect(await invite()).toMatchObject({ message: 'It may have been sent.' });
  // Each `lose` costs one answer, so this third call goes through undisturbed and its result is
  // left as it is.
  expect(await invite()).toEqual({ ok: true, data: null });
});
