/*
 * Runs the recorder and its voice notes against a local service, with a mocked microphone and a
 * clock that stands still until a test adds to `now`. `open` signs in a new user with a friend and
 * a chat, and hands out readers for what a test checks: the running recording, the names of what
 * was sent, the dialog on top. The tests then press, slide and let go, while `steer` makes the
 * service hold or refuse uploads. As requests and answers take their own time, their outcome is
 * awaited with `eventually`; what must happen at once is checked directly.
 */
import type { Call } from '@/core/records';
import { eventually, localService } from '../../../test/client';

/** A microphone that opens when it is told to, and says what a recording is like. */
const mockMicrophone = {
  answer: async (): Promise<void> => {},
  durationMs: 2000,
  open: 0,
};
jest.mock('@/platform/microphone', () => ({ askForMicrophone: async () => true }));
jest.mock('@/platform/uploadFile', () => require('../../../test/uploadFile'));
// Jest moves this above the imports and lets the factory name an outer variable only if it begins
// with `mock`. The functions read `mockMicrophone` when called, so a test can still change it.
jest.mock('@/platform/nativeModule', () => ({
  nativeModule: {
    startVoice: async () => {
      await mockMicrophone.answer();
      mockMicrophone.open++;
    },
    voiceLevel: () => 0.5,
    // Each recording gets an address of its own: notes are found by `uri`, and a second one with
    // the same address wouldn't be uploaded while the first is on its way.
    stopVoice: async () => {
      mockMicrophone.open--;
      return {
        uri: `data:,${Math.random()}`,
        durationMs: mockMicrophone.durationMs,
        mime: 'audio/mp4',
        size: 5,
      };
    },
    cancelVoice: () => {
      mockMicrophone.open = 0;
    },
    keepScreenOn() {},
    addListener: () => ({ remove() {} }),
  },
}));

const { steer, signIn, calls } = localService();
let now = 0;
beforeEach(() => {
  now = Date.now();
  Object.assign(mockMicrophone, { answer: async () => {}, durationMs: 2000, open: 0 });
  jest.spyOn(Date, 'now').mockImplementation(() => now);
});
afterEach(() => jest.restoreAllMocks());

/**
 * Numbers the names, `eve1` and `fay1`, then `eve2` and `fay2`, so that no test meets the chat of
 * another.
 */
let pairs = 0;

async function open() {
  const names = [`eve${++pairs}`, `fay${pairs}`];
  const { chats } = await steer<{ chats: { chat: string } }>('seed', {
    people: names.map((username) => ({ username })),
    friendships: [names],
    chats: [{ key: 'chat', members: names }],
  });
  const me = await signIn(names[0] as string);
  const { chat } = chats;
  return {
    me,
    chat,
    recorder: me.recorder,
    recording: () => me.recorder.useRecorder.getState().recording,
    bodies: () => me.chatMessages(chat).list.map(({ attachments }) => attachments[0]?.name),
    dialog: () => {
      const entry = me.useOverlayStack.getState().stack.at(-1);
      return entry?.kind === 'confirm' ? entry : undefined;
    },
  };
}

const SENT = ['Voice message.m4a'];

test.each([
  ['a slow tap goes on hands-free', 499, 0, 'locked'],
  ['a hold sends', 500, 0, 'sent'],
  ['a slide to the left cancels', 900, -91, 'gone'],
  ['a slide back sends after all', 900, -80, 'sent'],
])('%s', async (_, heldMs, x, outcome) => {
  const { recorder, recording, chat, bodies } = await open();
  await recorder.press(chat);
  // Each row first goes past the point of cancelling, then to where the finger ends: -91 still
  // cancels, -80 or 0 takes it back.
  recorder.slide(-95);
  expect(recording()?.cancelling).toBe(true);
  recorder.slide(x as number);
  now += heldMs as number;
  recorder.letGo();
  // Without a recording this is undefined, so a hold or a cancel must have cleared it as soon as
  // `letGo` returns. Only the tap of 499 ms leaves one running.
  expect(recording()?.locked).toBe(outcome === 'locked' ? true : undefined);
  if (outcome === 'sent') await eventually(() => expect(bodies()).toEqual(SENT));
  if (outcome === 'locked') {
    recorder.finish(true);
    await eventually(() => expect(bodies()).toEqual(SENT));
  }
  expect(mockMicrophone.open).toBe(0);
  expect(bodies()).toEqual(outcome === 'gone' ? [] : SENT);
});

test('a slip isn’t sent, and neither is what is under way when the user signs out', async () => {
  const { me, recorder, chat, bodies } = await open();
  const asked = await calls();
  const record = async (durationMs: number) => {
    mockMicrophone.durationMs = durationMs;
    await recorder.press(chat, true);
    await recorder.finish(true);
  };
  await record(499);
  await steer('answer', { method: 'POST', path: '/conversations/*/attachments', hold: 'late' });
  await record(500);
  // The list must match in length too: the note of 499 ms made no request, the one of 500 did.
  await eventually(async () => expect(await asked()).toMatchObject([{ query: { duration: '500' } }]));
  await recorder.press(chat, true);
  await me.endSessionLocally();
  // The answer is let go only after the session has ended, so it may no longer make a message.
  await steer('release', { hold: 'late' });
  await eventually(() => expect(me.mayRestart()).toBe(true));
  expect(mockMicrophone.open).toBe(0);
  expect(bodies()).toEqual([]);
  expect((await asked()).filter(({ path }) => path.endsWith('/messages'))).toEqual([]);
});

test('short notes wait for the long one before them, but only in its chat', async () => {
  const { me, recorder, chat } = await open();
  const { chats } = await steer<{ chats: { other: string } }>('seed', {
    chats: [{ key: 'other', name: 'Other', members: [me.useSession.getState().user?.username] }],
  });
  const lengths = (id: string) =>
    me.chatMessages(id).list.map((note) => note.attachments[0]?.voice?.durationMs);
  await me.refreshConversations();
  const asked = await calls();
  const uploads = async () => (await asked()).filter(({ path }) => path.endsWith('/attachments'));
  await steer('answer', { method: 'POST', path: '/conversations/*/attachments', hold: 'long' });
  for (const [at, durationMs] of [9000, 600, 700, 800].entries()) {
    mockMicrophone.durationMs = durationMs;
    await recorder.press(at === 3 ? chats.other : chat, true);
    await recorder.finish(true);
    // Waiting for each request fixes the order, so that the held one is the note of 9000. It also
    // shows that uploads don't queue: only the making of messages waits its turn.
    await eventually(async () => expect(await uploads()).toHaveLength(at + 1));
  }
  await eventually(() => expect(lengths(chats.other)).toEqual([800]));
  expect(lengths(chat)).toEqual([]);
  await steer('release', { hold: 'long' });
  await eventually(() => expect(lengths(chat)).toEqual([9000, 600, 700]));
});

test('a note that can’t be sent is kept until it can', async () => {
  const { me, recorder, chat, bodies, dialog } = await open();
  const refusal = { status: 500, body: { message: 'Not now.' } };
  await steer('answer', { method: 'POST', path: '/conversations/*/attachments', times: 2, ...refusal });
  await recorder.press(chat, true);
  await recorder.finish(true);
  await eventually(() => expect(dialog()?.options.message).toBe('Not now.'));
  dialog()?.resolve(true);
  // `resolve` is called directly here, and the stack emptied by hand, so that the next check can
  // only find the dialog of the second refusal.
  me.useOverlayStack.setState({ stack: [] });
  await eventually(() => expect(dialog()?.options.confirmLabel).toBe('Try again'));
  dialog()?.resolve(false);
  // The note is marked as failed before the question is asked, so 'Not now' leaves it waiting. The
  // third upload is the first that isn't refused.
  const [note] = me.notesOf(chat);
  expect(note?.failed).toBe(true);
  if (note) me.retryNote(chat, note.uri);
  await eventually(() => expect(bodies()).toEqual(SENT));
  expect(me.notesOf(chat)).toEqual([]);
});

test('a note that was refused for good goes to the server again only when somebody says so', async () => {
  const { me, recorder, chat, bodies, dialog } = await open();
  const asked = await calls();
  const uploads = async () => (await asked()).filter(({ path }) => path.endsWith('/attachments'));
  const refusal = { status: 403, body: { message: 'No.' } };
  await steer('answer', { method: 'POST', path: '/conversations/*/attachments', ...refusal });
  await recorder.press(chat, true);
  await recorder.finish(true);
  await eventually(() => expect(dialog()?.options.message).toBe('No.'));
  dialog()?.resolve(false);
  // A new connection uploads what was left without an attachment, but passes over a note marked
  // `refused`. `retryNote` doesn't look at that mark.
  me.emitLive('connected', undefined);
  await me.refreshConversations();
  expect(await uploads()).toHaveLength(1);
  const [note] = me.notesOf(chat);
  if (note) me.retryNote(chat, note.uri);
  await eventually(() => expect(bodies()).toEqual(SENT));
});

test('a note that waits in two tabs is sent once', async () => {
  const { me, recorder, chat, bodies } = await open();
  await recorder.press(chat, true);
  await recorder.finish('later');
  const [note] = me.notesOf(chat);
  const tab = await signIn(me.useSession.getState().user?.username ?? '');
  // Both tabs hold the same note with the same `clientId`, and each sends it under that id, which
  // must make one message of the two.
  tab.changeWriting(chat, (now) => ({ ...now, notes: note && [note] }));
  for (const one of [me, tab]) {
    one.retryNote(chat, note?.uri ?? '');
    await eventually(() =>
      expect(one.chatMessages(chat).list).toMatchObject([{ id: expect.not.stringMatching(/^local-/) }]),
    );
  }
  await me.loadLatest(chat);
  expect(bodies()).toEqual(SENT);
});

test('a note whose recording is gone, as after a restart of a browser, isn’t offered for ever', async () => {
  const { me, chat, dialog } = await open();
  // No file is behind this address, so the upload can't succeed, and `isThere` decides that the
  // note is dropped instead of kept for another try.
  const note = { uri: 'gone', name: 'Note', voice: { durationMs: 4000, peaks: [] }, failed: true };
  me.changeWriting(chat, (now) => ({ ...now, notes: [note] }));
  me.retryNote(chat, note.uri);
  await eventually(() => expect(dialog()?.options.message).toMatch(/any more/));
  expect(dialog()?.options.confirmLabel).toBe('OK');
  expect(me.notesOf(chat)).toEqual([]);
});

test('a call ends a recording, which waits to be sent, and is safe on the server meanwhile', async () => {
  const { me, recorder, recording, chat, bodies } = await open();
  await recorder.press(chat, true);
  me.useCall.setState({ connecting: true });
  expect(recording()).toBeNull();
  await eventually(() => expect(me.notesOf(chat)).toMatchObject([{ attachment: { name: SENT[0] } }]));
  expect([mockMicrophone.open, bodies()]).toEqual([0, []]);
  const [note] = me.notesOf(chat);
  if (note) me.retryNote(chat, note.uri);
  await eventually(() => expect(bodies()).toEqual(SENT));
});

test('a note that is deleted while it goes to the server doesn’t stay there', async () => {
  const { me, recorder, chat } = await open();
  const path = `/conversations/${chat}/attachments`;
  const asked = await calls();
  const removed = async () => (await asked()).filter(({ method }) => method === 'DELETE');
  await steer('answer', { method: 'POST', path, late: true, hold: 'slow' });
  await recorder.press(chat, true);
  await recorder.finish('later');
  const [note] = me.notesOf(chat);
  // There is no attachment to remove yet. `upload` finds the note gone when its answer comes, and
  // only then asks for the DELETE.
  if (note) me.deleteNote(chat, note);
  await eventually(async () => expect(await asked()).toHaveLength(1));
  await steer('release', { hold: 'slow' });
  await eventually(async () => expect(await removed()).toHaveLength(1));
  expect(me.notesOf(chat)).toEqual([]);
});

test.each([
  ['let go long ago: it goes on hands-free', 0, true],
  ['slid away: nothing is recorded', -95, undefined],
])('a microphone that opens late, with the finger %s', async (_, x, locked) => {
  const { recorder, recording, chat } = await open();
  let opened = () => {};
  mockMicrophone.answer = jest.fn(
    () =>
      new Promise((resolve) => {
        opened = resolve;
      }),
  );
  const pressed = recorder.press(chat);
  // `opened` does nothing until the microphone is asked; calling it sooner would leave the press
  // waiting for ever.
  await eventually(() => expect(mockMicrophone.answer).toHaveBeenCalledTimes(1));
  recorder.slide(x as number);
  now += 5000;
  recorder.letGo();
  // Another press while the first still waits mustn't open the microphone again: `open` would end
  // at 2.
  await recorder.press(chat);
  opened();
  await pressed;
  expect(recording()?.locked).toBe(locked);
  expect(mockMicrophone.open).toBe(locked ? 1 : 0);
});

test('a recording waits while the app is left, and isn’t sent for having taken long', async () => {
  const { me, recorder, recording, chat } = await open();
  const elapsed: number[] = [];
  recorder.onSample((_, ms) => elapsed.push(ms));
  await recorder.press(chat, true);
  now += 3000;
  me.setFront(false);
  now += 10 * 60_000;
  me.setFront(true);
  // The ten minutes away don't count: if they did, this would be 603000.
  await eventually(() => expect(elapsed.at(-1)).toBe(3000));
  expect(recording()).not.toBeNull();
  await recorder.finish(false);
});

test('whoever lets go to answer a call hasn’t sent half a note', async () => {
  const { me, recorder, recording, chat, bodies } = await open();
  await recorder.press(chat);
  now += 900;
  // A hold of 900 ms would otherwise be sent on letting go. A call that rings makes it go on
  // hands-free instead, while one that connects ends it.
  me.useCall.setState({ incoming: { call: { id: 'call' } as Call, caller: null } });
  recorder.letGo();
  expect(recording()?.locked).toBe(true);
  expect(bodies()).toEqual([]);
  await recorder.finish(false);
});
