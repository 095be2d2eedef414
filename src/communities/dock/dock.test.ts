/*
 * Tests the dock's store, the rules by which messages become banners, and the list of chats.
 * Messages are sent over the live bus as the app would get them, and the tests then look at what
 * useDock holds. Time is faked, because the rules depend on it: a message waits 400 ms before it
 * shows, and counts as told after standing for 1000 ms. The listeners are started once for all
 * tests, so the stores are set anew before each.
 */
import { emitLive } from '@/core/live/bus';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { patchConversation, setConversations } from '@/core/stores/chats';
import { useStore } from '@/core/stores/store';
import { onForegroundChange } from '@/platform/foreground';
import { useNight } from '@/ui/flight/flight';
import { chat, message } from '../../../test/records';
import { dropPeek, endAnswer, openMini, startFilm, useDock } from './dock';
import { dockChats, findChats } from './dockChats';
import { dismissPeek, readTold, startPeeks } from './peeks';

// The app counts as in front throughout, even after leaveApp, so messages that come later can
// still show. The bare mock keeps the listeners it was given, for leaveApp to call.
jest.mock('@/platform/foreground', () => ({ inForeground: () => true, onForegroundChange: jest.fn() }));
// Marking a chat as read succeeds without a server; the rest of the module stays real.
jest.mock('@/core/api', () => ({
  ...jest.requireActual('@/core/api'),
  api: { markRead: async () => ({ ok: true }) },
}));
const leaveApp = () => {
  for (const [listener] of jest.mocked(onForegroundChange).mock.calls) listener(false);
};

jest.useFakeTimers();

const LATER = '2100-01-01T00:00:00Z';

// The second start must add no second set of listeners. The user's id is what the mentions below
// are compared with.
beforeAll(() => {
  useSession.setState({ user: { id: 'me' } as never });
  startPeeks();
  startPeeks();
});
// The dock is reset last: changing the chats runs the subscriber of startPeeks, which may itself
// write to the dock.
beforeEach(() => {
  useNight.setState({ phase: 'night' });
  const unread = [{ id: 'a' }, { id: 'b' }, { id: 'quiet', mutedUntil: LATER }];
  setConversations(unread.map((about) => chat({ unreadCount: 1, ...about })));
  useDock.setState(useDock.getInitialState());
});

/**
 * Sends a message and moves time on by 500 ms: past the 400 ms wait, but short of the 1000 ms
 * after which it counts as told. Without awaiting the promise, a test can act during the wait.
 */
const come = (chatId: string, fields: Partial<Message> = {}, counts = true) => {
  const fresh = message({ id: `from ${chatId}`, conversationId: chatId, senderId: 'theo', ...fields });
  emitLive('message:new', { message: fresh, counts });
  return jest.advanceTimersByTimeAsync(500);
};
const read = (chatId: string) => patchConversation(chatId, { unreadCount: 0 });
const shown = () => useDock.getState().peek?.conversationId;

test('the last three chats that were opened are kept, each once', () => {
  useDock.setState({ dm: 'full' });
  // The list goes a, then b a, then c b a. Opening a again moves it to the front, a c b, and d
  // pushes b out.
  for (const id of ['a', 'b', 'c', 'a', 'd']) openMini(id);
  expect(useDock.getState()).toMatchObject({ minis: ['d', 'a', 'c'], mini: 'd', dm: null });
});

// Each row gives a name, the chat, the message's fields and whether it shows. The unknown chat
// fails because it has no unread count. A mention of me is checked before the mute, so it gets
// through, while one of everyone doesn't.
test.each<[string, string, Partial<Message>, boolean]>([
  ['a message', 'a', {}, true],
  ['a missed call', 'a', { event: { type: 'call', status: 'missed' } as never }, false],
  ['one of a chat that is not known yet', 'new', {}, false],
  ['one of a muted chat', 'quiet', {}, false],
  ['one that names me in a muted chat', 'quiet', { mentions: ['me'] }, true],
  ['one that names everyone there', 'quiet', { mentionEveryone: true } as never, false],
])('%s shows in a banner or not', async (_, chatId, fields, isShown) => {
  await come(chatId, fields);
  expect(shown()).toBe(isShown ? chatId : undefined);
});

test('what is read as it comes, is on screen or comes on the way home shows in no banner', async () => {
  // One reason at a time: the message doesn't count, its chat is the open mini, and the night side
  // is being left.
  await come('a', {}, false);
  openMini('b');
  await come('b');
  useNight.setState({ phase: 'out' });
  await come('a');
  expect(shown()).toBeUndefined();
});

test('what I read on another device has no banner here any more, nor has what comes while I talk there', async () => {
  await come('a');
  expect(shown()).toBe('a');
  read('a');
  expect(shown()).toBeUndefined();
  patchConversation('a', { unreadCount: 1 });
  // Not awaited, so the chat is read while the message still waits its 400 ms.
  const coming = come('a');
  read('a');
  await coming;
  expect(shown()).toBeUndefined();
});

test('a banner in which somebody writes stays, and the newest other message shows afterwards', async () => {
  await come('a');
  useDock.setState({ answering: true });
  // b goes to nextPeek, because a is being answered. dropPeek then moves it up, and endAnswer does
  // the same later, since a message waits there too.
  await come('b');
  leaveApp();
  expect(shown()).toBe('a');
  dropPeek();
  expect(shown()).toBe('b');
  useDock.setState({ answering: true });
  await come('a');
  endAnswer();
  expect(shown()).toBe('a');
  leaveApp();
  expect(shown()).toBeUndefined();
  await come('b');
  useDock.setState({ answering: true });
  // A message of the answered chat replaces the peek and doesn't wait, so nothing is left to show
  // once its chat is opened.
  await come('b');
  openMini('b');
  expect(shown()).toBeUndefined();
});

test('what comes to the chat to which somebody writes in a banner shows there: it counts as read once they send', async () => {
  await come('quiet', { mentions: ['me'] });
  useDock.setState({ answering: true });
  await come('a');
  // This one mentions nobody and its chat is muted; it shows because that chat is being answered.
  await come('quiet', { id: 'and' });
  expect(useDock.getState()).toMatchObject({ peek: { id: 'and' }, answering: true });
  dropPeek();
  expect(shown()).toBe('a');
});

test('an answer in the banner reads what that told of, unless there was no time to read it all', async () => {
  const unread = () => useStore.getState().conversations.a?.unreadCount;
  const answer = () => {
    useDock.setState({ answering: true });
    readTold('a');
    dropPeek();
  };
  // The first message stands for just 500 ms before the second takes its place, so one of two
  // unread messages is told, and the chat stays unread.
  patchConversation('a', { unreadCount: 2 });
  await come('a', { id: 'first' });
  await come('a', { id: 'second' });
  answer();
  expect(unread()).toBe(2);

  read('a');
  patchConversation('a', { unreadCount: 2 });
  await come('a', { id: 'third' });
  // Now the third has stood for more than 1000 ms and is noted. Beginning the answer notes the
  // fourth: two told, two unread, so the chat is read.
  await jest.advanceTimersByTimeAsync(1000);
  await come('a', { id: 'fourth' });
  answer();
  expect(unread()).toBe(0);
});

test("a group's messages wait for a friend's, and once put away, tell of nothing more until I have read them", async () => {
  patchConversation('b', { kind: 'group' });
  await come('a');
  await come('b');
  expect(shown()).toBe('a');
  // Putting a friend's banner away hushes nobody and lets the waiting group move up. The second
  // dismissal does hush the group, which a mention still gets past.
  dismissPeek();
  expect(shown()).toBe('b');
  dismissPeek();
  await come('b');
  expect(shown()).toBeUndefined();
  await come('b', { mentions: ['me'] });
  expect(shown()).toBe('b');
  // Reading the group takes its banner away and lifts the hush, so its next message shows again.
  read('b');
  patchConversation('b', { unreadCount: 1 });
  await come('b');
  expect(shown()).toBe('b');
  await come('a');
  await come('b');
  // The group waits behind the friend's message; once read, it is cleared from nextPeek, and
  // nothing moves up.
  read('b');
  dismissPeek();
  expect(shown()).toBeUndefined();
});

test('over a film, a banner tells once of a group, until that is read, but always of what is meant for me', async () => {
  patchConversation('b', { kind: 'group' });
  const stop = startFilm();
  const isShown = async (chatId: string, unreadCount: number, fields: Partial<Message> = {}) => {
    // Clears the last banner first. Otherwise it could pass for the new one, or a friend's would
    // keep the group waiting.
    dropPeek();
    patchConversation(chatId, { unreadCount });
    await come(chatId, fields);
    return shown() === chatId;
  };
  expect(await isShown('b', 3)).toBe(true);
  expect(await isShown('b', 4)).toBe(false);
  expect(await isShown('b', 5, { mentions: ['me'] })).toBe(true);
  for (const unread of [1, 2]) expect(await isShown('a', unread)).toBe(true);
  read('b');
  expect(await isShown('b', 1)).toBe(true);
  expect(await isShown('b', 2)).toBe(false);
  // Ending the film also empties the hushed groups, so b shows although it is still unread.
  stop();
  expect(await isShown('b', 3)).toBe(true);
});

test('pinned chats stand first, closed ones are left out, and muted ones count as unread when asked for', () => {
  const chats = dockChats({
    old: chat({ id: 'old', activityAt: '2030-01-01T00:00:00Z' }),
    new: chat({ id: 'new', activityAt: '2030-01-02T00:00:00Z', unreadCount: 2, mutedUntil: LATER }),
    pinned: chat({ id: 'pinned', pinnedAt: '2029-01-01T00:00:00Z', activityAt: '2029-01-01T00:00:00Z' }),
    closed: chat({ id: 'closed', closedAt: LATER }),
  });
  const ids = (found = chats) => found.map(({ id }) => id);
  // The pinned chat leads despite the oldest activity; the other two go by the newest.
  expect(ids()).toEqual(['pinned', 'new', 'old']);
  expect(ids(findChats(chats, 'unread', '  '))).toEqual(['new']);
  expect(ids(findChats(chats, 'dms', 'THEO'))).toHaveLength(3);
  expect(findChats(chats, 'groups', '')).toEqual([]);
});
