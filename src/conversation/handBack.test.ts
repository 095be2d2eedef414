/*
 * Checks that words and files begun in a chat or thread are offered back once one can't write
 * there any more. Clients run against a local service, with sharing and copying mocked, and the
 * dialogs are read from the overlay stack. The helper begin sets up a group, a constellation and a
 * thread, and gives a start function that opens Ann's client again and again over the same stored
 * texts. The tests cover a removal while the app is closed, a deleted thread, a failing server and
 * a share that fails.
 */
import { eventually, localService, openClient } from '../../test/client';
import { message } from '../../test/records';
import { wait } from '../core/wait';

/**
 * Jest lifts jest.mock above the imports and lets its factory use outer variables only if their
 * names begin with "mock", so the prefix has to stay.
 */
const mockShare = jest.fn(async () => {});
const mockCopy = jest.fn(async () => true);
jest.mock('@/platform/downloads', () => ({
  share: mockShare,
  // Every file is there except 'lost', which stands for one that has vanished since it was picked.
  isThere: async (uri: string) => uri !== 'lost',
}));
jest.mock('@/platform/copyText', () => ({ copyText: mockCopy }));

const { address, calls, signIn, steer, sessionOf } = localService();
type Client = Awaited<ReturnType<typeof signIn>>;

// Forgets the calls counted so far but keeps what the mocks answer.
beforeEach(() => jest.clearAllMocks());

/**
 * Only confirm dialogs count. Other overlays on the stack are passed over.
 */
const dialogs = (me: Client) =>
  me.useOverlayStack.getState().stack.flatMap((entry) => (entry.kind === 'confirm' ? entry.options : []));

/** Ann is in a group and in a constellation with a trail, and has begun things in all places. */
async function begin() {
  const { chats, constellations } = await steer<{ chats: { group: string }; constellations: [string] }>(
    'seed',
    {
      people: ['ann', 'bo', 'cy'].map((username) => ({ username })),
      friendships: [['ann', 'bo']],
      chats: [{ key: 'group', name: 'Rowers', members: ['bo', 'ann', 'cy'] }],
      constellations: [{ name: 'Reef', owner: 'bo', members: { ann: [] }, nebulas: 1 }],
    },
  );
  const [cid] = constellations;
  const bo = await signIn('bo');
  const detail = await bo.loadDetail(cid);
  const nebula = detail?.nebulas.find(({ name }) => name === 'general');
  const chatId = nebula?.conversationId ?? '';
  // The thread is started from a message, so one has to be sent first.
  const parent = await bo.api.sendMessage(chatId, { body: 'Who is in?' });
  const parentMessageId = parent.ok ? parent.data.id : '';
  const started = await bo.threadsApi.start(cid, nebula?.id ?? '', { parentMessageId });
  const threadId = started.ok ? started.data.thread.id : '';

  const session = await sessionOf('ann');
  // Outlives the single clients: what one start leaves here, the next one finds.
  const texts = new Map<string, string>();
  // Each call is like opening the app anew, with the same session and the same texts.
  async function start() {
    const ann = openClient(address(), texts);
    await ann.startSession(session.token, session.user, true);
    ann.keepWords();
    ann.handBackWords();
    await ann.refreshConversations();
    return ann;
  }
  return { bo, cid, chatId, threadId, group: chats.group, start, me: session.user.id, texts };
}

/**
 * Long enough for changed words to reach the texts, and for removed ones to leave them.
 */
const PAUSE = 600;

test('whoever is taken out while the app is closed gets back all that was begun there', async () => {
  const { bo, cid, chatId, threadId, group, start, me, texts } = await begin();
  const first = await start();
  first.writeText(group, 'Seven');
  // Starting an edit doesn't drop "Seven": the words from before and the edit "green" are both
  // expected back.
  first.startEdit(group, message({ body: 'Old' }));
  first.writeText(group, 'green');
  // The empty choice is left out of the quote, which has only "Pears?" and "Yes".
  const poll = { question: 'Pears?', choices: ['Yes', ''], multi: false };
  const item = { id: 'later', body: 'Cake', sendAt: '2100-01-01T00:00:00.000Z', failed: null };
  const file = { name: 'pears.txt', kind: 'file', size: 5, error: 'No room.' } as const;
  const tray = ['here', 'lost'].map((uri) => ({ ...file, uri, key: uri }));
  // The first was changed from "Cake" to "Pie", so "Pie" is quoted. The second was due in 2000, is
  // unchanged and didn't fail, so it counts as sent and isn't quoted.
  const scheduled = [
    { ...item, edited: 'Pie' },
    { ...item, id: 'sent', body: 'Sent long ago', sendAt: '2000-01-01T00:00:00.000Z' },
  ];
  first.changeWriting(group, (now) => ({ ...now, poll, tray, scheduled }));
  const signal = { title: 'Glue', message: 'Which?', tagIds: [] };
  first.changeWriting(chatId, (now) => ({ ...now, signal }));
  first.rememberThread(threadId, chatId);
  first.writeText(threadId, 'Me');
  await wait(PAUSE);
  // The first client loses its token before the removals, so that handing back is left to the next
  // start.
  first.useSession.setState({ token: null });
  await bo.api.removeMember(group, me);
  await bo.cx.kick(cid, me);

  const next = await start();
  await eventually(() => expect(dialogs(next)).toHaveLength(1));
  const quote = dialogs(next)[0]?.quote ?? '';
  // Sorted, because the order of the places doesn't matter here. Capitals sort before small
  // letters, which puts "green" last.
  expect(quote.split('\n\n').sort()).toEqual(['Glue\nWhich?', 'Me', 'Pears?\nYes', 'Pie', 'Seven', 'green']);
  // This dialog has no second button, so closing it copies the words all the same.
  next.dismissTopOverlay();
  await eventually(() => expect(dialogs(next)).toMatchObject([{ confirmLabel: 'Share' }]));
  expect(mockCopy).toHaveBeenCalledWith(quote);
  next.dismissTopOverlay();
  await eventually(() => expect(next.useWriting.getState()).toEqual({}));
  await wait(PAUSE);
  // Nothing is left that a further start could offer again.
  expect(texts.size).toBe(0);
});

test('words for a trail come back as it’s deleted, and nothing is asked about places that are still open', async () => {
  const { bo, cid, chatId, threadId, group } = await begin();
  const ann = await signIn('ann');
  ann.handBackWords();
  ann.startConstellations();
  ann.startRealtime();
  await eventually(() => expect(ann.useStore.getState().synced.conversations).toBe(true));
  await ann.loadDetail(cid);
  await ann.loadThread(cid, threadId);
  ann.rememberThread(threadId, chatId);
  // Counting starts here, after the loading above, which asks for messages itself.
  const asked = await calls();
  // Words stand in all three places, but only the thread is deleted, so only its words may come
  // back.
  for (const place of [group, chatId, threadId]) ann.writeText(place, `For ${place}`);
  await bo.threadsApi.remove(cid, threadId);
  await eventually(() => expect(dialogs(ann)).toMatchObject([{ quote: `For ${threadId}` }]));
  expect((await asked()).filter(({ user, path }) => user === 'ann' && path.endsWith('/messages'))).toEqual(
    [],
  );
});

test('whoever types while the server fails asks it nothing with each letter', async () => {
  const { chatId, group, start } = await begin();
  const ann = await start();
  const path = `/conversations/${chatId}/messages`;
  // A 500 is no refusal, so the chat counts neither as gone nor as known, and every further look
  // would ask about it again.
  await steer('answer', { method: 'GET', path, times: 99, status: 500, body: {} });
  ann.writeText(chatId, 'For a nebula that is not loaded yet');
  // The first letter makes the group a new place with words, which does cause a look. It has to be
  // over before the counting starts.
  ann.writeText(group, 'H');
  await wait(100);
  const asked = await calls();
  // The group already has words, so longer ones add no place and cause no look.
  for (const letters of ['He', 'Hel', 'Hell', 'Hello']) {
    ann.writeText(group, letters);
    await wait(50);
  }
  expect(await asked()).toEqual([]);
  await ann.endSessionLocally();
});

test('a recording for a chat that is gone stays until it could be shared, and asks once', async () => {
  const me = await signIn('maya');
  // Nothing is looked for until the conversations are synced, so that is set by hand here.
  me.useStore.setState(({ synced }) => ({ synced: { ...synced, conversations: true } }));
  me.handBackWords();
  const note = { uri: 'data:,note', name: 'note.m4a', voice: { durationMs: 4000, peaks: [] }, failed: true };
  me.changeWriting('gone', (now) => ({ ...now, notes: [note] }));
  await eventually(() => expect(dialogs(me)).toMatchObject([{ title: "This wasn't sent" }]));
  // Only the first share fails. The note must outlast that.
  mockShare.mockRejectedValueOnce(new Error('nowhere to share to'));
  me.dismissTopOverlay();
  await eventually(() => expect(mockShare).toHaveBeenCalledTimes(1));
  // A new object with the same content counts as a change and causes another look.
  me.useStore.setState(({ conversations }) => ({ conversations: { ...conversations } }));
  await wait(100);
  // The failed share left the place untouched, and marked as asked about, so the second look opens
  // no dialog.
  expect(me.notesOf('gone')).toHaveLength(1);
  expect(dialogs(me)).toEqual([]);
});
