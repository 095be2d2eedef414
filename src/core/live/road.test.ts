/*
 * Puts one client through the troubles of its way to the service: cut connections, lost and late
 * answers, refused calls, and events that overtake answers. A test seeds a chat with arrive, often
 * lets the friend write past the client, and then compares bodies, counts or the outbox with what
 * must be left. chatId is shared by the whole file: arrive sets it anew, and friendWrites and the
 * tests read it, so arrive has to come first and the tests can't run side by side. Numbered bodies
 * make a hole, a double or a wrong place show up in a plain comparison.
 */
import { openNetwork } from '../../../test/badNetwork';
import { eventually, localService } from '../../../test/client';
import type { Message } from '../records';
import { wait } from '../wait';

/**
 * Pages of ten are what the numbers in the tests rest on: of 25 seeded messages the first load
 * holds 16 to 25.
 */
const { address, steer, signIn, sessionOf, calls } = localService({ pageSize: 10 });
let chatId: string;
let names = 0;

/** A client signed in as somebody new, who has one chat with an old friend. Its way to the service can be a bad one. */
async function arrive({ messages = 0, through = '' } = {}) {
  // Only the first name counts up and the second reads the same number, so the pairs match: me1
  // with friend1.
  const [me, friend] = [`me${++names}`, `friend${names}`];
  const seeded = await steer<{ chats: Record<string, string> }>('seed', {
    people: [{ username: me }, { username: friend }],
    friendships: [[me, friend]],
    chats: [{ key: 'chat', members: [me, friend] }],
    messages: messages ? [{ chat: `${me}+${friend}`, count: messages }] : [],
  });
  chatId = seeded.chats.chat ?? '';
  const client = await signIn(me, through);
  client.startRealtime();
  await eventually(() => expect(client.useStore.getState()).toMatchObject({ connected: true }));
  await client.refreshAll();
  const bodies = () => client.chatMessages(chatId).list.map(({ body }) => body);
  // `me` and `friend` are user names here. A test that needs the friend's client signs in with the
  // second one.
  return { ...client, me, friend, bodies };
}

/** The friend writes from elsewhere, through the service's own front door. */
async function friendWrites(friend: string, ...bodies: string[]) {
  const { token } = await sessionOf(friend);
  // Each post is awaited before the next, so the service stores the bodies in the order given.
  for (const body of bodies) {
    await fetch(`${address()}/conversations/${chatId}/messages`, {
      method: 'POST',
      headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
      body: JSON.stringify({ body }),
    });
  }
}

/**
 * Both ends belong to it: numbered(16, 25) gives ten bodies.
 */
const numbered = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, i) => `Message ${from + i}`);

describe('after a lost connection', () => {
  test.each([
    ['one message', 1],
    ['more than a page', 12],
  ])('a long gap leaves no hole when %s comes live before the missed ones are fetched', async (_, live) => {
    const me = await arrive({ messages: 25 });
    await me.loadLatest(chatId);
    expect(me.bodies()).toEqual(numbered(16, 25));

    await steer('cut', { username: me.me });
    await eventually(() => expect(me.useStore.getState().connected).toBe(false));
    // Fifteen messages are missed, more than a page, so the newest page alone can't close the gap.
    await friendWrites(me.friend, ...numbered(26, 40));
    await eventually(() => expect(me.useStore.getState().connected).toBe(true));
    const last = 40 + live;
    // With 12 live ones the newest page is 43 to 52 and holds nothing but them. The gap from 26 to
    // 40 then lies wholly outside it.
    await friendWrites(me.friend, ...numbered(41, last));
    await eventually(() => expect(me.bodies()).toContain(`Message ${last}`));
    // The end has to be whole before anybody pages back. With one live message these are 32 to 41,
    // nine of them missed ones.
    await eventually(() => expect(me.bodies().slice(-10)).toEqual(numbered(last - 9, last)), 10_000);

    // Paging back to the start shows that no hole was left further up either.
    while (me.chatMessages(chatId).hasMore) await me.loadOlder(chatId);
    expect(me.bodies()).toEqual(numbered(1, last));
  });

  test('a chat that was empty before has its first messages', async () => {
    const me = await arrive();
    await me.loadLatest(chatId);
    await steer('cut', { username: me.me });
    await eventually(() => expect(me.useStore.getState().connected).toBe(false));
    await friendWrites(me.friend, ...numbered(1, 15));
    await eventually(() => expect(me.useStore.getState().connected).toBe(true));
    // Nothing is held that the new page could join, and 15 messages are more than a page. The
    // reload brings 6 to 15, and the first five must still be within reach of loadOlder.
    await me.reloadLatest(chatId);
    expect(me.bodies()).toEqual(numbered(6, 15));
    await me.loadOlder(chatId);
    expect(me.bodies()).toEqual(numbered(1, 15));
  });

  test('what was missed comes also when the loss broke into loading older messages', async () => {
    const me = await arrive({ messages: 25 });
    await me.loadLatest(chatId);
    const path = `/conversations/${chatId}/messages`;
    // The older page stays out over the cut, the new connection and the refresh, so refreshAll
    // meets a chat that is still loading.
    await steer('answer', { method: 'GET', path, hold: 'older', late: true });
    me.loadOlder(chatId);
    await steer('cut', { username: me.me });
    await eventually(() => expect(me.useStore.getState().connected).toBe(false));
    await friendWrites(me.friend, 'Missed');
    await eventually(() => expect(me.useStore.getState().connected).toBe(true));
    const refreshed = me.refreshAll();
    await wait(200);
    await steer('release', { hold: 'older' });
    await refreshed;
    // 16 to 25 were held, 6 to 15 come with the held page, and the missed one stands after them.
    expect(me.bodies()).toEqual([...numbered(6, 25), 'Missed']);
  });

  test('nothing is missing when the connection died unnoticed and the newest page begins with what is held', async () => {
    const network = await openNetwork(address(), Math.random);
    const me = await arrive({ messages: 25, through: network.address });
    await me.loadLatest(chatId);
    const isDead = network.fallSilent(500);
    await friendWrites(me.friend, ...numbered(26, 40));
    // 'Mine' takes the 41st place, so the newest page is 'Mine' and 42 to 50. The client knows
    // 'Mine' from its own sending, and the page therefore seems to join what is held, although 26
    // to 40 are missing before it.
    me.sendText(chatId, 'Mine');
    await eventually(() => expect(me.useOutbox.getState().items).toEqual({}));
    await friendWrites(me.friend, ...numbered(42, 50));
    await isDead;
    await eventually(() => expect(me.bodies()).toContain('Message 50'));

    while (me.chatMessages(chatId).hasMore) await me.loadOlder(chatId);
    expect(me.bodies()).toEqual([...numbered(1, 40), 'Mine', ...numbered(42, 50)]);
    network.close();
  });

  test('what was missed comes soon, however often it was asked for in vain before', async () => {
    const network = await openNetwork(address(), Math.random);
    const me = await arrive({ messages: 3, through: network.address });
    await me.loadLatest(chatId);
    network.be({ refused: 1 });
    // Three failures in a row, so that a pause growing with each one would be long by the time the
    // connection is lost.
    for (let i = 0; i < 3; i++) await me.refreshAll();
    network.cut();
    await eventually(() => expect(me.useStore.getState().connected).toBe(false));
    await friendWrites(me.friend, 'Missed');
    await eventually(() => expect(me.useStore.getState().connected).toBe(true));
    // Fails as well, since calls are refused until be({}). The missed message then has to come by
    // a try that the client makes by itself, within 4000 ms.
    await me.refreshAll();
    network.be({});
    await eventually(() => expect(me.bodies()).toContain('Missed'), 4000);
    network.close();
  });

  test('somebody who reads further back keeps the place, and sees there what changed and what was missed', async () => {
    const me = await arrive({ messages: 25 });
    const friend = await signIn(me.friend);
    await me.loadLatest(chatId);
    while (me.chatMessages(chatId).hasMore) await me.loadOlder(chatId);
    // Tells the client which message is being read. A body that isn't held is passed over.
    const read = (body: string) => {
      const message = me.chatMessages(chatId).list.find((held) => held.body === body);
      if (message) me.readFrom(chatId, message.id, () => false);
    };
    me.setViewing(chatId);
    read('Message 12');
    // The friend's oldest message. It's deleted during the cut, so its text has to vanish far from
    // the newest page.
    const theirs = me
      .chatMessages(chatId)
      .list.find(({ senderId }) => senderId === friend.useSession.getState().user?.id) as Message;

    await steer('cut', { username: me.me });
    await eventually(() => expect(me.useStore.getState().connected).toBe(false));
    await friend.api.deleteMessage(chatId, theirs.id);
    await friendWrites(me.friend, ...numbered(26, 60));
    // Counted from here on, after the friend's 35 posts. They go to the same path and would spoil
    // the number at the end.
    const asked = await calls();
    await eventually(() => expect(me.bodies()).toContain('Message 60'));
    // Starts at 3, as the friend's oldest message is one of the first two and may be empty
    // already. The place of the reader must not be thrown away for the newest page.
    expect(me.bodies()).toEqual(expect.arrayContaining(numbered(3, 25)));

    // Reading on towards the end of what was held must lead over into the missed messages without
    // a hole.
    read('Message 24');
    const now = numbered(1, 60).map((body) => (body === theirs.body ? '' : body));
    await eventually(() => expect(me.bodies()).toEqual(now));
    // Sixty messages are six pages, so fewer than eight calls leaves little room for fetching a
    // page twice.
    expect((await asked()).filter(({ path }) => path.endsWith('/messages')).length).toBeLessThan(8);
  });

  test('what was sent meanwhile goes out again by itself, and is stored once', async () => {
    const me = await arrive();
    await me.loadLatest(chatId);
    await steer('cut', { username: me.me });
    await eventually(() => expect(me.useStore.getState().connected).toBe(false));
    const online = globalThis.fetch;
    // The call does reach the service and only its answer is thrown away: the message is stored
    // while the client takes it for failed. This replaces fetch for the whole process, so it has
    // to be put back before anything else can succeed.
    globalThis.fetch = async (...call) => {
      await online(...call);
      throw new Error('The answer is lost');
    };
    me.sendText(chatId, 'Hello?');
    const item = () => Object.values(me.useOutbox.getState().items)[0];
    await eventually(() => expect(item()).toMatchObject({ status: 'failed', offline: true }));
    globalThis.fetch = online;
    expect(me.bodies()).toEqual(['Hello?']);
    // No call of the test starts the second try; the client has to make it.
    await eventually(() => expect(item()).toBeUndefined());
    expect(me.bodies()).toEqual(['Hello?']);
    // Asked of the service itself, since the store could hide a message that was stored twice.
    expect(await me.api.loadMessages(chatId)).toMatchObject({ data: { messages: [{ body: 'Hello?' }] } });
  });

  test('what was sent then stands there once, though a friend reacts before that is known here', async () => {
    const me = await arrive({ messages: 1 });
    await me.loadLatest(chatId);
    me.sendText(chatId, 'Hello?');
    const [clientId] = Object.values(me.useOutbox.getState().items).map((item) => item.clientId);
    // The list now holds the seeded message and the local echo of the one just sent.
    const [first, echo] = me.chatMessages(chatId).list as [Message, Message];
    // Plays the stored copy as a reaction would bring it, with an id that the client has never
    // seen. Only the clientId ties it to the echo, which it has to replace.
    me.updateMessage({ ...first, ...echo, id: 'stored', clientId });
    expect(me.bodies()).toEqual(['Message 1', 'Hello?']);
  });
});

describe('what came since a question was asked wins over its answer', () => {
  test.each([
    ['the answer to my reaction', 'PUT', '/conversations/*/messages/*/reactions/*'],
    ['the newest page', 'GET', '/conversations/*/messages'],
    ['the list of chats', 'GET', '/conversations'],
  ])('%s leaves a deleted message deleted, in quotes too', async (_, method, path) => {
    const me = await arrive();
    await friendWrites(me.friend, 'Oh no');
    await me.loadLatest(chatId);
    const [gone] = me.chatMessages(chatId).list as [Message];
    // Quotes the message that will be deleted, so its text stands in the chat twice, and in the
    // chat's last message too.
    me.sendText(chatId, 'What?', gone);
    await eventually(() => expect(me.useOutbox.getState().items).toEqual({}));

    await steer('answer', { method, path, hold: 'old', late: true });
    // All three calls are made in each case, but only the one that fits the path is held; the
    // others are answered at once.
    const late = [me.setReaction(gone, '🔥', true), me.loadLatest(chatId), me.refreshConversations()];
    // The calls must be at the service before the deletion, or their answers would no longer carry
    // the old text.
    await wait(100);
    const friend = await signIn(me.friend);
    await friend.api.deleteMessage(chatId, gone.id);
    // The deletion has arrived here before the release, which makes the held answer older than
    // what is known.
    await eventually(() => expect(me.bodies()).toEqual(['', 'What?']));
    await steer('release', { hold: 'old' });
    await Promise.all(late);
    expect(me.chatMessages(chatId).list).toMatchObject([
      { body: '', deleted: true, reactions: [] },
      { body: 'What?', replyTo: { body: '', deleted: true } },
    ]);
    // The list of chats has its own copy of the last message, and the quote in it must be emptied
    // as well.
    expect(me.useStore.getState().conversations[chatId]?.lastMessage?.replyTo?.body).toBe('');
  });

  test('an older page brings no text that was deleted while it was on its way', async () => {
    const me = await arrive({ messages: 20 });
    const friend = await signIn(me.friend);
    await me.loadLatest(chatId);
    await steer('answer', { method: 'GET', path: '/conversations/*/messages', hold: 'old', late: true });
    const older = me.loadOlder(chatId);
    // Makes sure that my call takes the hold. The friend's loads below go to the same path and
    // could be caught instead.
    await wait(100);
    await friend.loadLatest(chatId);
    await friend.loadOlder(chatId);
    // The friend holds all 20 messages, so this is the oldest of theirs. It's in the page still on
    // its way, and the event of the deletion finds no copy here to empty.
    const theirs = friend
      .chatMessages(chatId)
      .list.find(({ senderId }) => senderId === friend.useSession.getState().user?.id) as Message;
    await friend.api.deleteMessage(chatId, theirs.id);
    await wait(100);
    await steer('release', { hold: 'old' });
    await older;
    expect(me.chatMessages(chatId).list).toHaveLength(20);
    expect(me.bodies()).not.toContain(theirs.body);
  });
});

test('messages arrive in the order in which they were written, and a refused one holds up none', async () => {
  const me = await arrive();
  const post = { method: 'POST', path: `/conversations/${chatId}/messages` };
  // The two settings are used up in turn: 'One' takes 300 ms and 'Two' is refused. If the posts
  // went out at the same time, 'Three' could overtake 'One'.
  await steer('answer', { ...post, delayMs: 300 });
  await steer('answer', { ...post, status: 500 });
  const written = ['One', 'Two', 'Three', 'Four'];
  const seen: string[][] = [];
  // Keeps what the chat showed at every change, as a wrong order could be gone again by the end.
  const stop = me.useStore.subscribe(() => seen.push(me.bodies()));
  for (const body of written) me.sendText(chatId, body);
  await eventually(() =>
    expect(Object.values(me.useOutbox.getState().items)).toMatchObject([{ body: 'Two', status: 'failed' }]),
  );
  expect(await me.api.loadMessages(chatId)).toMatchObject({
    data: { messages: [{ body: 'One' }, { body: 'Three' }, { body: 'Four' }] },
  });
  stop();
  // Nor do they change places here meanwhile.
  for (const bodies of seen) expect(bodies).toEqual(written.filter((body) => bodies.includes(body)));
});

describe('one copy of a message that I send', () => {
  // The cases differ in what the client learns first: the answer, the live copy while the answer
  // is 300 ms behind, or a 409 that doesn't bring the message.
  test.each([
    ['when the answer comes first', {}],
    ['when the live copy comes first', { delayMs: 300, late: true }],
    ['when an earlier try is still in work', { status: 409 }],
  ])('%s', async (_, answer) => {
    const me = await arrive({ messages: 3 });
    await me.loadLatest(chatId);
    const seen: number[] = [];
    // Counts the copies at every change. A second one that stands there only for a moment would
    // escape a look at the end.
    const stop = me.useStore.subscribe(() => seen.push(me.bodies().filter((body) => body === 'Mine').length));
    await steer('answer', { method: 'POST', path: `/conversations/${chatId}/messages`, ...answer });
    me.sendText(chatId, 'Mine');
    // The key of the local echo. It has to stay the same when the stored message takes over,
    // although the id changes from a local one to that of the service.
    const key = me.messageKey(me.chatMessages(chatId).list.at(-1) as Message);
    await eventually(() => expect(me.useOutbox.getState().items).toEqual({}));
    // Longer than the delay of 300 ms, so that a copy which comes late is still counted.
    await wait(400);
    stop();
    expect(Math.max(...seen)).toBe(1);
    const last = me.chatMessages(chatId).list.at(-1) as Message;
    expect(last).toMatchObject({ body: 'Mine', id: expect.not.stringMatching(/^local-/) });
    expect(me.messageKey(last)).toBe(key);
  });

  test('when it goes to a nebula', async () => {
    const me = await arrive();
    await steer('answer', { method: 'POST', path: '/conversations/nebula/messages', status: 409 });
    me.sendText('nebula', 'Mine');
    const [echo] = me.chatMessages('nebula').list as [Message];
    const [item] = Object.values(me.useOutbox.getState().items);
    // The post was answered with 409, so this event has to bring the stored message. Through the
    // clientId it replaces the echo and also clears the outbox.
    const message = { ...echo, id: 'm1', clientId: item?.clientId };
    await steer('emit', { to: [me.me], event: 'message:new', payload: { message, nebula: true } });
    await eventually(() => expect(me.chatMessages('nebula').list).toEqual([message]));
    expect(me.useOutbox.getState().items).toEqual({});
  });

  test('when it comes with a page of the chat while the answer is still out', async () => {
    const me = await arrive({ messages: 3 });
    const path = `/conversations/${chatId}/messages`;
    // The message is stored but not confirmed, so the page can bring it while its item is still in
    // the outbox.
    await steer('answer', { method: 'POST', path, hold: 'post', late: true });
    me.useStore.setState({ viewing: chatId });
    me.sendText(chatId, 'Mine');
    me.loadLatest(chatId);
    await eventually(() => expect(me.bodies()).toContain('Message 1'));
    // Asked a second time, because the first page may have been read before 'Mine' was stored.
    await me.loadLatest(chatId);
    expect(me.bodies().filter((body) => body === 'Mine')).toHaveLength(1);
    await steer('release', { hold: 'post' });
    await eventually(() => expect(me.useOutbox.getState().items).toEqual({}));
    expect(me.bodies()).toEqual([...numbered(1, 3), 'Mine']);
  });
});

test('an update to an old message does not stand in front of the loaded history', async () => {
  const me = await arrive({ messages: 25 });
  await me.loadLatest(chatId);
  // Asked of the api and not through loadOlder, so that the store doesn't take the older page in.
  const { data } = (await me.api.loadMessages(chatId, me.chatMessages(chatId).list[0]?.id)) as {
    data: { messages: Message[] };
  };
  const [old] = data.messages as [Message];
  await me.api.react(chatId, old.id, '🔥', true);
  // The message lies before the held 16 to 25. Taken in, it would stand right in front of 16 as if
  // nothing were missing between them.
  await steer('emit', { to: [me.me], event: 'message:updated', payload: { message: old } });
  await friendWrites(me.friend, 'New');
  // 'New' was sent after the update, so its arrival is the sign that the update has had its turn.
  await eventually(() => expect(me.bodies()).toContain('New'));
  expect(me.bodies()).toEqual([...numbered(16, 25), 'New']);
});

test('unread counts: the open chat, the app behind another one, my own messages, deleted ones', async () => {
  const me = await arrive();
  await me.loadLatest(chatId);
  const unread = () => me.useStore.getState().conversations[chatId]?.unreadCount;
  const heard: boolean[] = [];
  me.onLive((kind, payload) => {
    if (kind === 'message:new') heard.push(payload.counts);
  });
  await friendWrites(me.friend, 'One', 'Two');
  await eventually(() => expect(unread()).toBe(2));
  // It may go out by itself, as one that waited for the network.
  await me.sendText(chatId, 'On my way');
  // Fetches the list, so that the count of the service is checked too. Sending a message must not
  // count as having read the two before it.
  await me.refreshConversations();
  expect(unread()).toBe(2);
  await me.markChatRead(chatId);
  await me.refreshConversations();
  expect(unread()).toBe(0);
  me.setViewing(chatId);
  await friendWrites(me.friend, 'Seen');
  // Otherwise the connection closes a moment later, and a busy machine needs longer.
  me.keepConnected('call', true);
  me.setFront(false);
  await friendWrites(me.friend, 'Not seen');
  // 'Seen' came into the open chat in front and doesn't count; 'Not seen' came while the app was
  // behind and does.
  await eventually(() => expect(heard.slice(-2)).toEqual([false, true]));
  expect(unread()).toBe(1);
  const { lastMessage } = me.useStore.getState().conversations[chatId] ?? {};
  // The last message is the one unread message, so deleting it has to take the count from 1 to 0.
  await (await signIn(me.friend)).api.deleteMessage(chatId, lastMessage?.id ?? '');
  await eventually(() => expect(unread()).toBe(0));
});

test('a list that changes while it is fetched is fetched once more, not twice at a time', async () => {
  const me = await arrive();
  const asked = await calls();
  // The list is read before the friend writes and held after that, so it's out of date when it
  // arrives.
  await steer('answer', { method: 'GET', path: '/conversations', hold: 'list', late: true });
  const fetched = me.refreshConversations();
  await wait(50);
  await friendWrites(me.friend, 'While you fetch');
  await eventually(() => expect(me.useStore.getState().conversations[chatId]?.unreadCount).toBe(1));
  // Two more requests while the first is out. They have to share one fetch made after it, which
  // brings the new message.
  me.refreshConversations();
  const last = me.refreshConversations();
  await steer('release', { hold: 'list' });
  expect(await fetched).toBe(true);
  expect(await last).toBe(true);
  expect(me.useStore.getState().conversations[chatId]).toMatchObject({
    unreadCount: 1,
    lastMessage: { body: 'While you fetch' },
  });
  const lists = (await asked()).filter(({ path, user }) => path === '/conversations' && user === me.me);
  // The held fetch and its repeat make two; the limit leaves room for one more, but not for one
  // per request.
  expect(lists.length).toBeLessThanOrEqual(3);
});

test('a fetch that failed is made again, and an unchanged answer changes no object', async () => {
  const me = await arrive({ messages: 3 });
  await me.loadLatest(chatId);
  // Compared by identity below: an answer that brings nothing new must leave the very same objects
  // in the store, so that nothing that watches them sees a change.
  const before = me.useStore.getState();
  const asked = await calls();
  await steer('answer', { method: 'GET', path: '/friends', status: 500 });
  // A chat that is gone for me is no reason to try again.
  await steer('answer', { method: 'GET', path: `/conversations/${chatId}/messages`, status: 404 });
  await me.refreshAll();
  const fetches = async () =>
    (await asked()).filter(({ path, user }) => path === '/friends' && user === me.me).length;
  expect(await fetches()).toBe(1);
  await wait(2000);
  // One try by the refresh and one that the client makes by itself after the 500. A third would
  // mean that it goes on after a success.
  expect(await fetches()).toBe(2);
  const { conversations, friends, presence, messages } = me.useStore.getState();
  expect(conversations).toBe(before.conversations);
  expect(friends).toBe(before.friends);
  expect(presence).toBe(before.presence);
  expect(messages[chatId]?.list).toBe(before.messages[chatId]?.list);
});

test('a quoted message far back is found by paging, a foreign one ends the search', async () => {
  const me = await arrive({ messages: 45 });
  await me.loadLatest(chatId);
  while (me.chatMessages(chatId).list.length < 40) await me.loadOlder(chatId);
  // After four pages 6 to 45 are held, so index 2 is 'Message 8'.
  const far = me.chatMessages(chatId).list[2]?.id ?? '';
  // Forgets the chat, so that the search has to start without any page.
  me.removeConversation(chatId);
  // Stops at the page that has the message: 'Message 8' is in the fourth, 6 to 15, and 1 to 5 stay
  // unfetched.
  expect(await me.loadUntil(chatId, far)).toBe(true);
  expect(me.bodies()).toEqual(numbered(6, 45));
  // An id that isn't in this chat can only be given up at the very beginning, which is why all 45
  // are held afterwards.
  expect(await me.loadUntil(chatId, 'elsewhere')).toBe(false);
  expect(me.bodies()).toEqual(numbered(1, 45));
});

test('"Mark unread" holds off the read mark of the open chat for a moment', async () => {
  const me = await arrive();
  await me.loadLatest(chatId);
  const asked = await calls();
  const marks = async () =>
    (await asked()).filter(({ path }) => path === `/conversations/${chatId}/read`).length;
  me.setViewing(chatId);
  await friendWrites(me.friend, 'Seen');
  await wait(100);
  expect(await marks()).toBe(1);
  // Replaced as soon as `marking` runs, so that the test decides when and how the marking is
  // answered.
  let answer = (_isMarked: boolean) => {};
  const marking = () => new Promise<boolean>((resolve) => (answer = resolve));
  const done = me.holdUnread(chatId, marking);
  // However slow the answer is.
  await wait(4500);
  await me.markChatRead(chatId);
  expect(await marks()).toBe(1);
  answer(true);
  await done;
  // Just after the answer the hold is still on, so this mark isn't sent either and the number
  // stays at 1.
  await me.markChatRead(chatId);
  expect(await marks()).toBe(1);

  const refused = me.holdUnread(chatId, marking);
  // Relies on holdUnread having called `marking` at once. Otherwise this would be the resolve of
  // the first promise, which is settled already.
  answer(false);
  await refused;
  // A marking that failed lifts the hold, and the read mark of the open chat goes out though
  // nobody calls markChatRead again.
  await eventually(async () => expect(await marks()).toBe(2));
});

test('nothing of the last user stays after a sign-out', async () => {
  const me = await arrive({ messages: 12 });
  // A deep copy, so that nothing stored later can change what the end is compared with.
  const empty = structuredClone({ ...me.useStore.getInitialState() });
  await me.loadLatest(chatId);
  // These answers are read for the first user and let go only when the next one is signed in.
  for (const path of ['/conversations', '/friends', `/conversations/${chatId}/messages`]) {
    await steer('answer', { method: 'GET', path, hold: 'late', late: true });
  }
  const late = [me.refreshAll(), me.loadOlder(chatId)];
  await steer('answer', { method: 'POST', path: `/conversations/${chatId}/messages`, hold: 'late' });
  me.sendText(chatId, 'Too late');
  await wait(50);

  await me.endSessionLocally();
  const next = await sessionOf('theo');
  await me.startSession(next.token, next.user, false);
  await steer('release', { hold: 'late' });
  await Promise.all(late);
  // Waits for the next user's own list. Before that, the chat could be missing merely because
  // nothing had been stored yet.
  await eventually(() => expect(me.useStore.getState().synced.conversations).toBe(true));
  const { conversations, messages, people } = me.useStore.getState();
  expect(conversations[chatId]).toBeUndefined();
  expect(messages).toEqual(empty.messages);
  expect(Object.values(people).map(({ username }) => username)).not.toContain(me.friend);
  expect(me.useOutbox.getState().items).toEqual({});
});
