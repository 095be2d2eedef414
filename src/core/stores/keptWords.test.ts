/*
 * Starts several clients over one map of kept texts, which stands for the storage that outlives an
 * app. A first client writes or sends something, and a later `start` on the same map shows what
 * was restored from it. Answers held "for ever" leave a request unfinished at the moment the app
 * ends. The cases cover messages, drafts and edits, and also when nothing may remain: after a
 * sign-out, without a kept sign-in, or for another user.
 */
import { eventually, localService, openClient } from '../../../test/client';
import { message } from '../../../test/records';
import { wait } from '../wait';

const { address, steer, sessionOf } = localService();
/**
 * Gives each phone names of its own, such as nora1 and emil1, so tests on the same service don't
 * share people or chats.
 */
let people = 0;

/** Somebody's phone with one chat on it. `start` opens the app, as if it had been ended without a word before. */
async function phone({ keep = true } = {}) {
  const names = [`nora${++people}`, `emil${people}`] as const;
  const { chats } = await steer<{ chats: { chat: string } }>('seed', {
    people: names.map((username) => ({ username })),
    friendships: [names],
    chats: [{ key: 'chat', members: names }],
  });
  const chatId = chats.chat;
  // Created once per phone, outside `start`, so that each client started later finds what the
  // earlier ones kept.
  const texts = new Map<string, string>();
  const session = await sessionOf(names[0]);
  async function start({ token, user } = session) {
    const client = openClient(address(), texts);
    await client.startSession(token, user, keep);
    client.keepWords();
    const bodies = () => client.chatMessages(chatId).list.map(({ body }) => body);
    const items = () => Object.values(client.useOutbox.getState().items);
    return { ...client, bodies, items };
  }
  return { chatId, texts, start, friend: names[1], path: `/conversations/${chatId}/messages` };
}

/**
 * Must stay above the 500 ms for which a draft rests before it's kept; a shorter wait would find
 * nothing written yet.
 */
const PAUSE = 600;

test('what was written and not sent is there again after the app ended', async () => {
  const { chatId, start, path } = await phone();
  const first = await start();
  await steer('answer', { method: 'POST', path, status: 403, body: { message: 'Not now.' } });
  first.sendText(chatId, 'Refused');
  await eventually(() => expect(first.items()).toMatchObject([{ status: 'failed' }]));
  // The server stores the next one, but the app ends before it hears of that.
  await steer('answer', { method: 'POST', path, hold: 'for ever', late: true });
  first.sendText(chatId, 'Stored');
  first.sendText(chatId, 'Waiting');
  first.startReply(chatId, message({ id: 'theirs', body: 'Well?' }));
  first.writeText(chatId, 'Half an ans');
  await wait(PAUSE);
  // Only the token goes. The user and `isKept` stay, so the owner of the kept words doesn't change
  // and nothing is removed, as it would be by a sign-out.
  first.useSession.setState({ token: null });

  const next = await start();
  expect(next.bodies()).toEqual(['Refused', 'Stored', 'Waiting']);
  expect(next.writingIn(chatId)).toMatchObject({ text: 'Half an ans', reply: { body: 'Well?' } });
  await eventually(() => expect(next.items()).toMatchObject([{ body: 'Refused', error: 'Not now.' }]));
  const { data } = (await next.api.loadMessages(chatId)) as { data: { messages: { body: string }[] } };
  // "Stored" went out twice, once from each client, yet must be there once. "Refused" failed, so
  // it stays in the outbox.
  expect(data.messages.map(({ body }) => body)).toEqual(['Stored', 'Waiting']);

  next.endWriting(chatId);
  next.discard(Object.keys(next.useOutbox.getState().items)[0] ?? '');
  // A draft that lost its text is kept or removed in a timer of zero delay, not at once; this lets
  // that timer run before the next start reads the texts.
  await wait(0);
  const last = await start();
  expect([last.bodies(), last.writingIn(chatId).text]).toEqual([[], '']);
});

test('an edit that was still on its way when the app ended is there again', async () => {
  const { chatId, start, path } = await phone();
  const first = await start();
  await first.sendText(chatId, 'Half past too');
  const [mine] = first.chatMessages(chatId).list;
  if (!mine) throw new Error('Nothing was sent.');
  // The edit is never answered, so it's kept among the writing's `saving` ones, and the next start
  // puts it back into the field as an edit of the same message.
  await steer('answer', { method: 'PATCH', path: `${path}/*`, hold: 'for ever' });
  first.startEdit(chatId, mine);
  first.writeText(chatId, 'Half past two');
  first.sendWriting(chatId);
  await wait(PAUSE);
  first.useSession.setState({ token: null });

  const next = await start();
  expect(next.writingIn(chatId)).toMatchObject({ text: 'Half past two', editing: { id: mine.id } });
  next.sendWriting(chatId);
  await eventually(() => expect(next.useWriting.getState()).toEqual({}));
  const page = await next.api.loadMessages(chatId);
  expect(page).toMatchObject({ data: { messages: [{ body: 'Half past two' }] } });
});

test('the last letters are kept when the app leaves the front', async () => {
  const { chatId, start } = await phone();
  const first = await start();
  first.writeText(chatId, 'Quick');
  // Leaving the front writes changed drafts at once. There is no wait here on purpose: the 500 ms
  // pause can't have kept the text instead.
  first.setFront(false);
  expect((await start()).writingIn(chatId).text).toBe('Quick');
});

test.each([
  ['a sign-out', true],
  ['a sign-in that is not to be kept', false],
])('%s leaves no words', async (_, keep) => {
  const { chatId, texts, start, path } = await phone({ keep });
  const client = await start();
  await steer('answer', { method: 'POST', path, hold: 'for ever' });
  client.sendText(chatId, 'Unsent');
  client.writeText(chatId, 'Unfinished');
  await wait(PAUSE);
  // Two when kept: one text for the message and one for the draft. Without a kept sign-in there is
  // no owner, so nothing is written.
  expect(texts.size).toBe(keep ? 2 : 0);
  // Starts the pause anew, so a write is still due when the session ends. It must not bring the
  // draft back afterwards, which the second wait checks.
  client.writeText(chatId, 'Unfinished business');
  if (keep) await client.endSessionLocally();
  await wait(PAUSE);
  expect(texts.size).toBe(0);
});

test('two tabs keep their words beside each other, broken ones cost nothing, and the next user gets none', async () => {
  const { chatId, texts, start, friend } = await phone();
  const [one, two] = [await start(), await start()];
  one.writeText(chatId, 'One');
  two.writeText('other', 'Two');
  await wait(PAUSE);
  // The broken copies still begin with the owner's id, so restoring does read them; parsing fails
  // and they are skipped.
  for (const name of [...texts.keys()]) texts.set(`${name}-broken`, '{"at":');
  const next = await start();
  expect([next.writingIn(chatId).text, next.writingIn('other').text]).toEqual(['One', 'Two']);
  // A kept sign-in of somebody else removes the texts that don't begin with their id, the broken
  // ones included.
  const other = await start(await sessionOf(friend));
  expect(other.useWriting.getState()).toEqual({});
  expect(texts.size).toBe(0);
});
