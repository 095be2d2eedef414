/*
 * Runs the upload tray against a local service, from adding files to sending, retrying, removing
 * and signing out. Each test opens a fresh chat, tells the service through `steer` how to answer
 * the next upload, and then waits with `eventually` until the tray shows the outcome. The
 * platform's own parts, such as sharing and shrinking photos, are replaced by mocks. Where a test
 * needs an upload to be still running, the answer is held under a name and released later.
 */
import type { PickedFile } from '@/core/stores/writing';
import { eventually, localService } from '../../../test/client';
import { wait } from '../../core/wait';

jest.mock('@/platform/uploadFile', () => require('../../../test/uploadFile'));
/**
 * Jest lifts `jest.mock` to the top and lets its factories use only outer variables whose names
 * begin with `mock`. The text “smaller” has 7 letters, hence the size of 7 that the photo test
 * expects.
 */
const mockAsJpeg = jest.fn(async () => ({ uri: 'data:,smaller', type: 'image/jpeg' }));
jest.mock('@/platform/asJpeg', () => ({ asJpeg: mockAsJpeg }));
const mockShare = jest.fn(async () => {});
jest.mock('@/platform/downloads', () => ({ share: mockShare }));
const mockTaken = jest.fn();
jest.mock('@/platform/leftPhoto', () => ({ takenSince: mockTaken }));

const { steer, signIn, calls } = localService();

const MB = 1024 * 1024;
const FIRST_RETRY_MS = 1700;
/**
 * The size of 5 fits the text “hello”. Tests put in the address `gone` for a file that can't be
 * read, and `data:,` for an empty one.
 */
const file = (about: Partial<PickedFile> = {}): PickedFile => ({
  uri: 'data:,hello',
  name: 'a.txt',
  kind: 'file',
  size: 5,
  ...about,
});

/**
 * Counts on through the whole run, so each test gets users of its own: ann1 and bob1, then ann2
 * and bob2.
 */
let pairs = 0;

/**
 * Makes two friends with a chat and signs in as the first. `told` and `files` read the stores at
 * each call, so they give the present state, not the one at the start.
 */
async function open() {
  const names = [`ann${++pairs}`, `bob${pairs}`];
  const { chats } = await steer<{ chats: { chat: string } }>('seed', {
    people: names.map((username) => ({ username })),
    friendships: [names],
    chats: [{ key: 'chat', members: names }],
  });
  const me = await signIn(names[0] as string);
  const told = () =>
    me.useOverlayStack.getState().stack.map((entry) => entry.kind === 'confirm' && entry.options.title);
  return { me, chat: chats.chat, told, files: () => me.filesOf(chats.chat) };
}

// Photos and videos have different limits: 30 MB is too much for one and not for the other. A size
// of null can't be compared, so it passes. The second file shows that a refusal leaves out only
// the file it concerns.
test.each([
  ['a photo of 30 MB', file({ kind: 'image', size: 30 * MB, name: 'a.jpg' }), 'a.jpg is too big'],
  ['a video of 30 MB', file({ kind: 'video', size: 30 * MB }), undefined],
  ['a video of 70 MB', file({ kind: 'video', size: 70 * MB, name: 'a.mp4' }), 'a.mp4 is too big'],
  ['a file of unknown size', file({ size: null }), undefined],
])('%s', async (_, picked, refusal) => {
  const { me, chat, told, files } = await open();
  me.addFiles(chat, [picked, file({ name: 'other' })]);
  expect(told()).toEqual(refusal ? [refusal] : []);
  expect(files()).toHaveLength(refusal ? 1 : 2);
});

test('a film that is too big can be kept, as the camera has no copy of it', async () => {
  const { me, chat, files } = await open();
  me.addFiles(chat, [file({ kind: 'video', size: 70 * MB, name: 'film.mp4' })], { isOnlyHere: true });
  expect(files()).toEqual([]);
  // The first share fails, upon which `refuse` asks again. That's why the loop answers two
  // dialogs, and why the second round expects two calls.
  mockShare.mockRejectedValueOnce(new Error('nowhere to share to'));
  for (const times of [1, 2]) {
    await eventually(() => expect(me.useOverlayStack.getState().stack).toHaveLength(1));
    const [asked] = me.useOverlayStack.getState().stack;
    if (asked?.kind === 'confirm') me.answerConfirm(asked, true);
    await eventually(() => expect(mockShare).toHaveBeenCalledTimes(times));
  }
  expect(mockShare).toHaveBeenCalledWith(expect.objectContaining({ name: 'film.mp4' }), 'film.mp4');
});

test('ten fit; the others are left out, and failed ones take a place too', async () => {
  const { me, chat, told, files } = await open();
  // One that fails and seven that succeed make 8, which leaves 10 - 8 = 2 places for the three
  // that follow. `slice(8)` then looks at just these two.
  me.addFiles(chat, [file({ uri: 'gone' }), ...Array.from({ length: 7 }, () => file())]);
  await eventually(() => expect(me.readyAttachments(files())).toHaveLength(7));
  me.addFiles(chat, [file({ name: 'ninth' }), file({ name: 'tenth' }), file({ name: 'eleventh' })]);
  expect(told()).toEqual(['Up to 10 at a time']);
  expect(
    files()
      .map(({ name }) => name)
      .slice(8),
  ).toEqual(['ninth', 'tenth']);
});

test("a camera's photo is shown at once, and sent once it's smaller", async () => {
  const { me, chat, files } = await open();
  const asked = await calls();
  const photo = file({ kind: 'image', name: 'IMG_1.heic', raw: 'image/heic' });
  me.addFiles(chat, [photo]);
  // Checked without waiting, so the photo has to be in the tray before it has been made smaller.
  expect(files()).toMatchObject([photo]);
  await eventually(() => expect(files()[0]?.attachment).toMatchObject({ name: 'IMG_1.jpg', size: 7 }));
  expect(mockAsJpeg).toHaveBeenCalledTimes(1);
  // One request in all: the large original isn't uploaded as well.
  expect(await asked()).toHaveLength(1);
});

test('each file tells its own end, and a removed one is taken back from the server', async () => {
  const { me, chat, files } = await open();
  const asked = await calls();
  const path = '/conversations/*/attachments';
  await steer('answer', { method: 'POST', path, hold: 'slow' });
  me.addFiles(chat, [file({ name: 'slow' })]);
  // The held answer has to be taken by this upload before the others start, or one of them could
  // get it.
  await eventually(async () => expect(await asked()).toHaveLength(1));
  me.addFiles(chat, [file({ name: 'gone', uri: 'gone' }), file({ name: 'empty', uri: 'data:,' }), file()]);
  await eventually(() => expect(files().map(me.isUploading)).toEqual([true, false, false, false]));
  expect(files().map(({ error }) => error)).toEqual([
    undefined,
    "This file can't be read any more. Pick it again.",
    'That file is empty.',
    undefined,
  ]);

  // The first has no attachment yet, so removing it only aborts the upload. The fourth has one, so
  // the server is asked to delete it.
  const [slow, , , done] = files();
  me.removeFile(chat, slow?.key ?? '');
  me.removeFile(chat, done?.key ?? '');
  await steer('release', { hold: 'slow' });
  // The released answer belongs to an aborted upload and mustn't bring the file back.
  expect(files().map(({ name }) => name)).toEqual(['gone', 'empty']);
  await eventually(async () => {
    const removed = (await asked()).filter(({ method }) => method === 'DELETE');
    expect(removed.map((call) => call.path)).toEqual([
      `/conversations/${chat}/attachments/${done?.attachment?.id}`,
    ]);
  });
});

test('after a restart, what was on its way starts again, if its file is still there', async () => {
  const { me, chat, files } = await open();
  const before = [file({ name: 'here' }), file({ name: 'gone', uri: 'gone' })];
  // Puts the items in without uploading them, which is how a tray looks after a restart: neither
  // attachment nor error, and nothing running for them.
  me.changeTray(chat, () => before.map((item) => ({ ...item, key: item.name })));
  me.resumeUploads(chat);
  await eventually(() => expect(files().map(me.isUploading)).toEqual([false, false]));
  expect(files().map(({ attachment }) => attachment?.name)).toEqual(['here', undefined]);
});

test('a photo that was taken while the phone ended the app is there at the next start, once', async () => {
  const { me, chat, files } = await open();
  // A mark of 1 is long before this run began, so it counts as left by an earlier one.
  me.changeWriting(chat, (now) => ({ ...now, cameraSince: 1 }));
  mockTaken.mockReturnValue({ uri: 'data:,photo', name: 'a1b2.jpeg', size: 5 });
  me.resumeUploads(chat);
  // The first call has cleared the mark and its upload is running, so the second finds nothing to
  // do.
  me.resumeUploads(chat);
  await eventually(() => expect(me.readyAttachments(files())).toHaveLength(1));
  expect(files()).toMatchObject([{ uri: 'data:,photo', kind: 'image' }]);
  expect(mockTaken).toHaveBeenCalledWith(1);
});

/**
 * What happens between the broken upload and the next attempt; an empty function leaves it to the
 * timed retry.
 */
type Again = (me: Awaited<ReturnType<typeof open>>['me'], chat: string) => void;

test.each<[string, Again, object?]>([
  ['by itself', () => {}],
  ['by itself, too, when the server had failed', () => {}, { status: 502 }],
  ['by itself, too, when the server was busy', () => {}, { status: 429, body: { message: 'Wait a bit.' } }],
  [
    'by “Send”, which waits for it',
    (me, chat) => {
      // Checked right after the call: the file has to be uploading again at once, not only when a
      // retry is due.
      me.sendWriting(chat);
      expect(me.filesOf(chat).map(me.isUploading)).toEqual([true]);
    },
  ],
  ['with the connection', (me) => me.startRealtime()],
])(
  'a file whose upload broke off goes out again %s, and keeps its caption',
  async (_, again, failure = { lost: true }) => {
    const { me, chat, files } = await open();
    await steer('answer', { method: 'POST', path: '/conversations/*/attachments', ...failure });
    me.addFiles(chat, [file()]);
    // `offline` marks a failure that isn't a refusal, and only such files are taken up again.
    await eventually(() => expect(files()[0]).toMatchObject({ offline: true }));
    me.writeText(chat, 'Look!');
    again(me, chat);
    await eventually(() => expect(me.readyAttachments(files())).toHaveLength(1));
    expect(me.writingIn(chat).text).toBe('Look!');
  },
);

test('a pause is waited for, without sending a film over and over', async () => {
  const { me, chat, files } = await open();
  me.startRealtime();
  // Waits for the connection first, because connecting also resumes uploads and would add a post
  // of its own.
  await eventually(() => expect(me.useStore.getState().connected).toBe(true));
  const asked = await calls();
  const posts = async () => (await asked()).filter(({ method }) => method === 'POST');
  const body = { error: 'paused', message: 'Back soon.' };
  await steer('answer', { method: 'POST', path: '/conversations/*/attachments', status: 503, body });
  me.addFiles(chat, [file()]);
  await eventually(() => expect(files()[0]?.error).toBe('Back soon.'));
  // A retry that comes due while the session is paused only puts itself off, so the count stays at
  // 1 until `setPaused(null)`.
  await wait(FIRST_RETRY_MS);
  expect(await posts()).toHaveLength(1);
  me.useSession.getState().setPaused(null);
  await eventually(() => expect(me.readyAttachments(files())).toHaveLength(1));
});

test('a file that the server never takes says why, and is left alone', async () => {
  const { me, chat, files } = await open();
  const path = '/conversations/*/attachments';
  await steer('answer', { method: 'POST', path, status: 415, body: { message: 'Not that kind of file.' } });
  me.addFiles(chat, [file()]);
  await eventually(() => expect(files()[0]?.error).toBe('Not that kind of file.'));
  // A refusal leaves `offline` false, so the item isn't picked up even when resuming is asked for.
  me.resumeUploads(chat);
  expect(files().map(me.isOnItsWay)).toEqual([false]);
});

test('a file that was refused stays, with the reason, when the others are sent', async () => {
  const { me, chat, files } = await open();
  me.addFiles(chat, [file({ name: 'empty', uri: 'data:,' }), file()]);
  await eventually(() => expect(files().map(me.isUploading)).toEqual([false, false]));
  me.writeText(chat, 'Here is the list');
  me.sendWriting(chat);
  // Only the file with an attachment goes with the message; the text is gone from the field all
  // the same.
  expect(files()).toMatchObject([{ name: 'empty', error: 'That file is empty.' }]);
  expect(me.writingIn(chat).text).toBe('');
});

test('a sign-out empties the tray, and what was on its way stays away', async () => {
  const { me, chat, files } = await open();
  await steer('answer', { method: 'POST', path: '/conversations/*/attachments', hold: 'late' });
  me.addFiles(chat, [file()]);
  // False while the upload is held, and true again only after the late answer has been let
  // through.
  expect(me.mayRestart()).toBe(false);
  await me.endSessionLocally();
  await steer('release', { hold: 'late' });
  await eventually(() => expect(me.mayRestart()).toBe(true));
  expect(files()).toEqual([]);
});
