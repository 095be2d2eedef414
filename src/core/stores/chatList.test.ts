/*
 * Runs the chat list's helpers on plain records, without a store or a server. The builders cast
 * partial records to whole ones, so the compiler won't notice when a helper starts to read a field
 * that they leave out. Time comes in two ways: typingLine is handed its clock, while unreadTotal
 * takes none, hence the mute date far ahead.
 */
import type { Call, Conversation, Message } from '../records';
import {
  bumpedToTop,
  callLine,
  chatSections,
  makeNameOf,
  pinTimesFor,
  previewOf,
  typingLine,
  unreadTotal,
} from './chatList';

const message = (about: Partial<Message>) =>
  ({ senderId: 'sam', body: '', event: null, deleted: false, attachments: [], ...about }) as Message;

const chat = (about: Partial<Conversation>) =>
  ({ id: 'c', kind: 'dm', lastMessage: null, pinnedAt: null, closedAt: null, ...about }) as Conversation;

/**
 * Only sam is known, so an id such as x comes out as 'Someone'.
 */
const nameOf = makeNameOf({
  sam: { id: 'sam', username: 'sam', displayName: 'Sam Okafor', avatarVersion: null },
});
const photo = { id: 'a', kind: 'image', name: 'a.png', size: 1 };
const missedCall = { type: 'call', video: false, status: 'missed', durationSec: null } as const;

// Columns: name, chat fields, last message fields or null, expected text, and the marks that
// aren't false. Unless a row says otherwise, it's a dm and sam is the sender.
test.each([
  ['an empty chat', {}, null, 'Say hi!'],
  ['an empty group', { kind: 'group', memberCount: 3 }, null, '3 members'],
  ['their message', {}, { body: ' Hi\n  there ' }, 'Hi there'],
  ['mine', {}, { senderId: 'me', body: 'Hi' }, 'You: Hi'],
  ['in a group', { kind: 'group' }, { body: 'Hi' }, 'Sam: Hi'],
  ['of somebody unknown', { kind: 'group' }, { senderId: 'x', body: 'Hi' }, 'Someone: Hi'],
  ['a photo', {}, { body: ' ', attachments: [photo] }, 'Photo', { photo: true }],
  ['a photo with a text', {}, { body: 'Look', attachments: [photo] }, 'Look'],
  ['a deleted one', {}, { senderId: 'me', deleted: true, body: 'Hi' }, 'Message deleted'],
  ['a lantern that is over', {}, { deleted: true, lantern: true }, 'A lantern message faded away'],
  ['a missed call', {}, { event: missedCall }, 'You missed a voice call from Sam', { missed: true }],
  ['a call they missed', {}, { senderId: 'me', event: missedCall }, "Your voice call wasn't answered"],
] as [string, Partial<Conversation>, Partial<Message> | null, string, object?][])(
  'preview of %s',
  (_, about, last, text, marks = {}) => {
    // A null stays null, which takes previewOf to the member count or the greeting.
    const lastMessage = last && message(last);
    const preview = previewOf(chat({ ...about, lastMessage }), 'me', nameOf);
    // A row without marks also checks that both flags are false.
    expect(preview).toEqual({ text, missed: false, photo: false, ...marks });
  },
);

test('who is typing, while their marks last', () => {
  // A mark counts only while its time is later than now: at 100 the one of x has run out, and
  // sam's 200 still holds.
  const marks = { sam: 200, x: 100 };
  expect(typingLine({ kind: 'group' }, marks, nameOf, 50)).toBe('Sam and Someone are typing…');
  expect(typingLine({ kind: 'group' }, marks, nameOf, 100)).toBe('Sam is typing…');
  expect(typingLine({ kind: 'dm' }, marks, nameOf, 100)).toBe('typing…');
  expect(typingLine({ kind: 'dm' }, marks, nameOf, 200)).toBe('');
});

test('a call tells how many joined once there are more than two', () => {
  // User ids are positions in the list, so '1' below is the one still ringing.
  const call = (...states: string[]) =>
    ({ status: 'ongoing', members: states.map((state, i) => ({ userId: `${i}`, state })) }) as Call;
  expect(callLine(call('joined', 'ringing'), '1')).toEqual({ text: 'In call', joined: false });
  expect(callLine(call('joined', 'ringing', 'joined'), '0')).toEqual({
    text: 'In call · 2 of 3',
    joined: true,
  });
  expect(callLine({ ...call('joined'), status: 'ended' }, '0')).toBeNull();
});

test('pinned chats keep their order, closed ones leave the rest', () => {
  // pin1 is closed and stays, as only the unpinned part leaves closed chats out. Pins go up by
  // time, the others down by activity.
  const chats = [
    chat({ id: 'old', activityAt: '1' }),
    chat({ id: 'new', activityAt: '2' }),
    chat({ id: 'closed', activityAt: '3', closedAt: '2030-01-01T00:00:00Z' }),
    chat({ id: 'pin2', pinnedAt: '2' }),
    chat({ id: 'pin1', pinnedAt: '1', closedAt: '2030-01-01T00:00:00Z' }),
  ];
  const { pinned, chats: rest } = chatSections(chats);
  expect([pinned, rest].map((part) => part.map(({ id }) => id))).toEqual([
    ['pin1', 'pin2'],
    ['new', 'old'],
  ]);
});

test('a muted chat adds only its mentions to the total', () => {
  const mutedUntil = '2100-01-01T00:00:00Z';
  // 1 + 2 + 0 = 3: the unmuted chat adds its unread count alone, and a missing mentionCount counts
  // as 0.
  const chats = [
    chat({ unreadCount: 1, mentionCount: 1 }),
    chat({ unreadCount: 7, mentionCount: 2, mutedUntil }),
    chat({ unreadCount: 7, mutedUntil }),
  ];
  expect(unreadTotal(chats)).toBe(3);
});

test('a new order of pins takes times from the earliest on', () => {
  const at = (ms: number) => new Date(Date.UTC(2030, 0) + ms).toISOString();
  // The earliest pin is at 0 ms, so a gets 0 and b gets 1. With c alone there is no time to start
  // from.
  const chats = [chat({ id: 'a', pinnedAt: at(5) }), chat({ id: 'b', pinnedAt: at(0) }), chat({ id: 'c' })];
  expect(pinTimesFor(['a', 'b'], chats)).toEqual({ a: at(0), b: at(1) });
  expect(pinTimesFor(['c'], chats)).toEqual({});
});

// Only a chat that stood further down before counts: b goes from index 1 to 0.
test.each([
  ['rose', ['a', 'b'], ['b', 'a'], 'b'],
  ['led before', ['a', 'b'], ['a', 'b'], null],
  ['is new', ['a', 'b'], ['c', 'a', 'b'], null],
  ['is the first list', null, ['a', 'b'], null],
])('the chat on top %s', (_, before, now, expected) => {
  expect(bumpedToTop(before, now)).toBe(expected);
});
