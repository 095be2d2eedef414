/*
 * Runs changes against a local service whose answers can be held back, delayed, refused or lost,
 * and checks what the store shows meanwhile. `friends` makes a new pair with one chat, and `watch`
 * notes the values that showed one after another, so that a short flicker back to the old state
 * fails a test too. An answer is steered before the call that is to take it. Where it's held, the
 * change is started without an await, something rival happens, and only then is the answer
 * released.
 */
import { eventually, localService } from '../../test/client';
import type { Conversation, Message } from './records';
import { wait } from './wait';

const { steer, signIn, sessionOf, calls } = localService();
let people = 0;

/** Two friends, each at a phone, and a message of the first one in their chat. */
async function friends() {
  // The number goes up in the first name and is read again in the second, so the first pair is
  // mia1 and leo1. New names at each call keep the tests apart, which share one service.
  const names = [`mia${++people}`, `leo${people}`] as const;
  const { chats } = await steer<{ chats: { chat: string } }>('seed', {
    people: names.map((username) => ({ username })),
    friendships: [names],
    chats: [{ key: 'chat', members: names }],
    messages: [{ chat: names.join('+'), from: names[0], body: 'Hello' }],
  });
  const chatId = chats.chat;
  const arrive = async (name: string) => {
    const client = await signIn(name);
    client.startRealtime();
    await eventually(() => expect(client.useStore.getState().connected).toBe(true));
    await client.refreshAll();
    await client.loadLatest(chatId);
    // Looked up at each call, so that a test sees what the store holds by then. The first of the
    // list is the oldest, "Hello".
    const message = () => client.chatMessages(chatId).list[0] as Message;
    return { ...client, name, chat: () => client.useStore.getState().conversations[chatId], message };
  };
  const [me, friend] = await Promise.all([arrive(names[0]), arrive(names[1])]);
  /** All that `look` showed, one after the other. */
  const watch = (look: () => unknown) => {
    // Starts empty: what showed before the watch is noted only if a store update finds it still
    // there. Values are compared by identity, so `look` has to give a string, a boolean or null; a
    // new object each time would count as a change.
    const seen: unknown[] = [];
    me.useStore.subscribe(() => {
      if (look() !== seen.at(-1)) seen.push(look());
    });
    return seen;
  };
  return { me, friend, chatId, watch, path: `/conversations/${chatId}` };
}

const now = '2030-05-01T10:00:00.000Z';

test.each([
  ['still on its way', {}],
  ['stored before the list comes', { late: true }],
])('a chat that was just pinned stays pinned through a refresh: %s', async (_, about) => {
  const { me, chatId, path, watch } = await friends();
  // With `late` the list is worked out at once and only its answer waits, so it still says that
  // the chat isn't pinned.
  await steer('answer', { method: 'GET', path: '/conversations', hold: 'list', late: true });
  await steer('answer', { method: 'PUT', path: `${path}/pin`, hold: 'pin', ...about });
  const seen = watch(() => Boolean(me.chat()?.pinnedAt));
  const refreshed = me.refreshConversations();
  await wait(50);
  const pinned = me.change(me.chatAt(chatId), { pinnedAt: now }, () => me.api.pinChat(chatId, true));
  // Here the pin is answered before the old list arrives, so no unsaved change is left to lay over
  // that list. This is the case that `askAfterChanges` is for: the list has to be asked for again.
  if ('late' in about) {
    await wait(50);
    await steer('release', { hold: 'pin' });
    await pinned;
  }
  await steer('release', { hold: 'list' });
  await refreshed;
  await steer('release', { hold: 'pin' });
  expect(await pinned).toMatchObject({ ok: true });
  await me.refreshConversations();
  expect(seen).toEqual([true]);
});

test('of two changes the newest shows, until a refusal brings back what the server holds', async () => {
  const { me, chatId, path, watch } = await friends();
  const plan = { method: 'PUT', path: `${path}/mute` };
  await steer('answer', { ...plan, hold: 'first' });
  await steer('answer', { ...plan, hold: 'second', status: 403, body: { message: 'No.' } });
  const seen = watch(() => me.chat()?.mutedUntil);
  const asked = await calls();
  const sent = async () => (await asked()).flatMap(({ method, body }) => (method === 'PUT' ? [body] : []));
  const release = async (hold: string, number: number) => {
    // The second change isn't sent before the first has its answer, so the count stands at 1 until
    // the first release, and reaches 2 only after it.
    await eventually(async () => expect(await sent()).toHaveLength(number));
    await steer('release', { hold });
  };
  // The service gets only the duration and works out its own time, so a date from here in `seen`
  // is a wish that was shown, not a value that was saved.
  const mute = (mutedUntil: string, duration: '1h' | '8h') =>
    me.change(me.chatAt(chatId), { mutedUntil }, () => me.api.muteChat(chatId, duration));
  const refreshed = me.refreshConversations();
  const [first, second] = [mute('2030-01-01', '1h'), mute('2030-01-08', '8h')];
  await refreshed;
  await release('first', 1);
  expect(await first).toMatchObject({ ok: true });
  // After the first answer, `saved` holds the wished '2030-01-01'. The refresh puts the server's
  // own time there, while '2030-01-08' still shows, and the refusal then uncovers that time.
  await me.refreshConversations();
  await release('second', 2);
  expect(await second).toMatchObject({ ok: false, message: 'No.' });
  const held = await me.api.listConversations();
  expect(held).toMatchObject({ data: [{ mutedUntil: seen.at(-1) }] });
  expect(seen).toEqual(['2030-01-01', '2030-01-08', expect.any(String)]);
  expect(await sent()).toEqual([{ duration: '1h' }, { duration: '8h' }]);
});

test('a refused order of pinned chats pins none again that was unpinned meanwhile', async () => {
  const { me, chatId, watch } = await friends();
  await me.change(me.chatAt(chatId), { pinnedAt: now }, () => me.api.pinChat(chatId, true));
  const refusal = { status: 403, body: { message: 'No.' } };
  await steer('answer', { method: 'PUT', path: '/conversations/pins/order', hold: 'order', ...refusal });
  const later = '2030-05-01T11:00:00.000Z';
  // Null stays null, and a time becomes `later`. Once the chat is unpinned, the order worked out
  // anew from null pins nothing.
  const place = (held: string | null) => held && later;
  const ordered = me.change(me.orderBy('pinnedAt'), { [chatId]: place }, () => me.api.orderPins([chatId]));
  expect(me.chat()?.pinnedAt).toBe(later);
  const seen = watch(() => me.chat()?.pinnedAt);
  // The order is held under another key than the chat, so this doesn't queue behind it. With one
  // key for both, the await would hang, as the order is released only further down.
  await me.change(me.chatAt(chatId), { pinnedAt: null }, () => me.api.pinChat(chatId, false));
  await me.refreshConversations();
  await steer('release', { hold: 'order' });
  expect(await ordered).toMatchObject({ ok: false });
  expect(seen).toEqual([null]);
});

test.each([
  ['comes late', { late: true, delayMs: 800 }],
  ['is lost', { lost: true }],
])('what comes after a chat was closed brings it back, also when the answer to that %s', async (_, how) => {
  const { me, friend, chatId, path } = await friends();
  for (const body of ['One', 'Two']) await friend.api.sendMessage(chatId, { body });
  await eventually(() => expect(me.chat()?.unreadCount).toBe(2));
  await steer('answer', { method: 'PUT', path: `${path}/close`, ...how });
  const closed = me.closeChat(me.chat() as Conversation);
  // Long enough for the close to be stored, and short enough to come before the late answer at 800
  // ms, or before a second try, for which `send` waits 1000 ms.
  await wait(300);
  await friend.api.sendMessage(chatId, { body: 'Are you there?' });
  await closed;
  const { closedAt, lastMessage, unreadCount } = me.chat() as Conversation;
  // ISO times sort as strings. A `closedAt` of null would read 'null', which sorts behind any
  // digit, so the check fails for it too.
  expect([unreadCount, `${closedAt}` < `${lastMessage?.createdAt}`]).toEqual([1, true]);
});

test('a message that comes while somebody is being removed stands in the list of chats', async () => {
  const { me, friend, chatId, path } = await friends();
  await steer('answer', { method: 'DELETE', path: `${path}/members/*`, hold: 'removal' });
  // A function and not a finished list: it's applied again to whatever members the server names
  // while the removal waits.
  const members = (held: { username: string }[]) => held.filter(({ username }) => username !== friend.name);
  const removed = me.change(me.chatAt(chatId), { members } as object, () => me.api.removeMember(chatId, 'x'));
  await friend.api.sendMessage(chatId, { body: 'Wait!' });
  await eventually(() => expect(me.chat()?.lastMessage?.body).toBe('Wait!'));
  expect(me.chat()?.members).toEqual([]);
  await steer('release', { hold: 'removal' });
  await removed;
});

describe('my reaction', () => {
  const emojis = ({ reactions }: Message) => reactions.map(({ emoji }) => emoji).join('');

  test('stays while others react, and theirs stay too', async () => {
    const { me, friend, path, watch } = await friends();
    const seen = watch(() => emojis(me.message()));
    await steer('answer', { method: 'PUT', path: `${path}/messages/**`, hold: 'mine' });
    const mine = me.setReaction(me.message(), '🔥', true);
    // Mine has to reach the service first: the steered answer fits the friend's PUT just as well,
    // and goes to whichever comes first.
    await wait(50);
    await friend.setReaction(friend.message(), '👍', true);
    await eventually(() => expect(emojis(me.message())).toBe('👍🔥'));
    await steer('release', { hold: 'mine' });
    await mine;
    await me.loadLatest(me.message().conversationId);
    expect(seen).toEqual(['🔥', '👍🔥']);
  });

  test('stays when it was stored and only the answer was lost', async () => {
    const { me, watch } = await friends();
    const seen = watch(() => emojis(me.message()));
    const online = globalThis.fetch;
    globalThis.fetch = async (...call) => {
      // Put back before the call goes out, so only this one answer is lost and the second try gets
      // through.
      globalThis.fetch = online;
      await online(...call);
      throw new Error('The answer is lost');
    };
    expect(await me.setReaction(me.message(), '🔥', true)).toMatchObject({ ok: true });
    expect(seen).toEqual(['🔥']);
  });

  test('taken back on another phone, it does not return with the late answer', async () => {
    const { me, path } = await friends();
    const other = await signIn(me.name);
    await steer('answer', { method: 'PUT', path: `${path}/messages/**`, hold: 'mine', late: true });
    const mine = me.setReaction(me.message(), '🔥', true);
    await wait(100);
    await other.api.react(me.message().conversationId, me.message().id, '🔥', false);
    // This can show only once the server's word of the stored reaction has taken my change out of
    // `changes`. Otherwise 🔥 would still be laid over the empty list, and the late answer would
    // save it again.
    await eventually(() => expect(emojis(me.message())).toBe(''));
    await steer('release', { hold: 'mine' });
    await mine;
    expect(emojis(me.message())).toBe('');
  });
});

test('an edit that waits for its answer shows the new text everywhere, until the message is deleted', async () => {
  const { me, chatId, path, watch } = await friends();
  const texts = () => `${me.message().body}, ${me.chat()?.lastMessage?.body}`;
  const seen = watch(texts);
  await steer('answer', { method: 'PATCH', path: `${path}/messages/*`, hold: 'edit' });
  const edited = me.setBody(me.message(), 'Hello you');
  await me.refreshConversations();
  await me.loadLatest(chatId);
  expect(texts()).toBe('Hello you, Hello you');
  // The message and the chat's copy of it may change one after the other, so a mixed pair is
  // allowed. The old text in both is not.
  expect(seen).not.toContain('Hello, Hello');
  // Sent directly, without a change of its own, as if from another device. The held edit is
  // handled only after its release, and then finds no message.
  await me.api.deleteMessage(chatId, me.message().id);
  await eventually(() => expect(me.message().deleted).toBe(true));
  await steer('release', { hold: 'edit' });
  expect(await edited).toMatchObject({ ok: false, error: 'not_found' });
  expect(texts()).toBe(', ');
});

test('a message that I delete goes at once, and comes back when that was refused', async () => {
  const { me, friend, chatId, path, watch } = await friends();
  const sent = await friend.api.sendMessage(chatId, { body: 'Hi' });
  await me.api.sendMessage(chatId, { body: 'Bye', replyToId: sent.ok ? sent.data.id : '' });
  const list = () => me.chatMessages(chatId).list;
  await eventually(() => expect(list()).toHaveLength(3));
  // A deleted message keeps its place in the list, so "Bye" stays at index 2 when "Hi" before it
  // is deleted.
  const newest = () => list()[2] as Message;
  // Names the one message, so that the friend's DELETE below isn't held and refused as well.
  const mine = `${path}/messages/${newest().id}`;
  const refusal = { status: 403, body: { message: 'No.' } };
  await steer('answer', { method: 'DELETE', path: mine, hold: 'delete', ...refusal });
  const seen = watch(() => newest().deleted);
  const deleted = me.setDeleted(newest());
  // What is deleted for good meanwhile takes nothing with it but its quotes.
  if (sent.ok) await friend.api.deleteMessage(chatId, sent.data.id);
  await eventually(() => expect(list()[1]).toMatchObject({ deleted: true }));
  expect(newest().replyTo?.body).toBe('');
  await me.loadLatest(chatId);
  await steer('release', { hold: 'delete' });
  expect(await deleted).toMatchObject({ ok: false, message: 'No.' });
  expect(newest()).toMatchObject({ deleted: false, body: 'Bye' });
  await me.loadLatest(chatId);
  expect(seen).toEqual([true, false]);
});

test('an edit of a message that was deleted meanwhile ends, and its words are there to be sent', async () => {
  const { me, chatId, path } = await friends();
  me.startEdit(chatId, me.message());
  me.writeText(chatId, 'Hello you');
  // Only the answer is made up: the service still has the message, so it can be edited once more
  // below.
  await steer('answer', { method: 'PATCH', path: `${path}/messages/*`, status: 404 });
  me.sendWriting(chatId);
  await eventually(() => expect(me.writingIn(chatId)).toMatchObject({ text: 'Hello you' }));
  expect(me.writingIn(chatId).editing).toBeUndefined();
  expect(me.useOverlayStack.getState().stack).toMatchObject([{ options: { title: "Couldn't edit it" } }]);

  // It's known to be gone before the edit is saved.
  const { id } = me.message();
  // "Hello you" still stands in the field as an ordinary text. The new edit sets it aside, so it
  // isn't part of what is sent next.
  me.startEdit(chatId, me.message());
  me.writeText(chatId, 'Hello both');
  await me.api.deleteMessage(chatId, id);
  await eventually(() =>
    expect(me.currentCopy(me.writingIn(chatId).editing as Message)).toMatchObject({ deleted: true }),
  );
  me.sendWriting(chatId);
  expect(me.chatMessages(chatId).list.map(({ body }) => body)).toEqual(['', 'Hello both']);
});

test('what waits for its turn at a sign-out is not sent for the next user', async () => {
  const { me, friend, chatId, path } = await friends();
  await steer('answer', { method: 'PUT', path: `${path}/pin`, hold: 'pin' });
  const asked = await calls();
  for (const on of [true, false]) {
    // Not awaited: after the sign-out `send` returns a promise that never settles. The unpin waits
    // behind the held pin.
    me.change(me.chatAt(chatId), { pinnedAt: on ? now : null }, () => me.api.pinChat(chatId, on));
  }
  await wait(50);
  await me.endSessionLocally();
  const next = await sessionOf(friend.name);
  await me.startSession(next.token, next.user, false);
  await steer('release', { hold: 'pin' });
  await eventually(() => expect(me.chat()).toMatchObject({ pinnedAt: null }));
  const changes = (await asked()).filter(({ path: to }) => to.endsWith('/pin'));
  // Arrays must match in length too, so an unpin sent later, under either name, would fail here.
  expect(changes).toMatchObject([{ method: 'PUT', user: me.name }]);
});
