/*
 * Fixes the texts, sorting and grouping of chats. In the event and call tables 'me' is the reader,
 * so the same line is tried with the reader as actor and with somebody else. Names come from
 * nameOf below, not from real people.
 */
import {
  callLine,
  chatTitle,
  cleanGroupName,
  continuesGroup,
  eventText,
  groupMatches,
  initials,
  roughDuration,
  sortGroups,
  typingText,
} from './chats';
import type { EventLine } from './eventLines';

const person = (displayName: string, username = 'user') => ({ displayName, username });
const group = (name: string | null, ...members: ReturnType<typeof person>[]) =>
  ({ kind: 'group', name, members }) as const;
/**
 * Capitals tell a name that was looked up from a bare id that slipped through.
 */
const nameOf = (id: string) => id.toUpperCase();

// A direct chat ignores its name. Groups without one use first words, and a blank display name
// gives way to the username. From four members on, the rest are counted.
test.each([
  [{ kind: 'dm', partner: person('Ana Lu'), name: 'x', members: [] } as const, 'Ana Lu'],
  [group('Tea', person('Ana')), 'Tea'],
  [group(null), 'Just you'],
  [group('', person('Ana Lu'), person('  ', 'ben')), 'Ana and ben'],
  [group(null, person('Ana Lu'), person('Ben'), person('Cy'), person('Di')), 'Ana, Ben and 2 others'],
])('the title of %j', (chat, title) => {
  expect(chatTitle(chat)).toBe(title);
});

// The joiners inside the family emoji stay, but a joiner by itself shows nothing and gives null.
test.each([
  ['  Tea ', 'Tea'],
  ['Family 👨‍👩‍👧', 'Family 👨‍👩‍👧'],
  ['\u202eTea\u200b', 'Tea'],
  [' \u200b\u2060 ', null],
  ['\u200d', null],
])('the group name %j is stored as %j', (typed, stored) => {
  expect(cleanGroupName(typed)).toBe(stored);
});

// Five added people become three names and '2 others'. The cast stands for an event type that this
// client doesn't know, which gives an empty text.
test.each<[EventLine, string, string]>([
  [{ type: 'created', name: '' }, 'me', 'You started the group'],
  [{ type: 'renamed', name: 'Tea' }, 'a', 'A named the group “Tea”'],
  [{ type: 'added', userIds: ['b', 'me', 'c', 'd', 'e'] }, 'a', 'A added B, you, C and 2 others'],
  [
    { type: 'callAdd', userIds: ['b'], movedTo: 'c2' },
    'me',
    'You added B to the call. It carries on in a new group.',
  ],
  [{ type: 'cxJoined', name: 'Tea' }, 'me', 'You joined Tea'],
  [{ type: 'cxJoined', name: 'Tea' }, 'a', 'A joined Tea. Say hi!'],
  [{ type: 'fromTheFuture' } as unknown as EventLine, 'a', ''],
])('%j by %s', (line, actor, text) => {
  expect(eventText(line, actor, 'me', nameOf)).toBe(text);
});

// A missed call reads differently for its caller. A duration of null leaves the time out, while 0
// is a number and is raised to 1 sec.
test.each([
  ['ongoing', null, 'me', 'You started a voice call'],
  ['missed', null, 'me', "Your voice call wasn't answered"],
  ['missed', null, 'a', 'You missed a voice call from A'],
  ['declined', null, 'a', 'You declined a voice call from A'],
  ['ended', null, 'a', 'Voice call'],
  ['ended', 0, 'a', 'Voice call · 1 sec'],
] as const)('a call %s after %p by %s', (status, durationSec, actor, text) => {
  expect(callLine({ video: false, status, durationSec }, actor, 'me', nameOf)).toBe(text);
});

// 59 minutes and 30 seconds round to 60 minutes first, and so become '1 hr' and not '60 min'.
test.each([
  [59, '59 sec'],
  [90, '2 min'],
  [59 * 60 + 30, '1 hr'],
  [61 * 60, '1 hr 1 min'],
])('%d seconds', (seconds, text) => {
  expect(roughDuration(seconds)).toBe(text);
});

test('who is typing', () => {
  const names = ['Ana', 'Ben', 'Cy', 'Di'];
  expect([0, 1, 3, 4].map((count) => typingText(names.slice(0, count)))).toEqual([
    '',
    'Ana is typing…',
    'Ana, Ben and Cy are typing…',
    'Several people are typing…',
  ]);
});

// 'old' has no joinedAt and is sorted by its activityAt, a day before 'new'. The last check makes
// sure that sorting leaves the given list as it was.
test('unplaced groups come first, newest on top; placed ones follow in their order', () => {
  const at = (id: string, groupPosition: number | null, joinedAt: string | null) =>
    ({ id, kind: 'group', groupPosition, joinedAt, activityAt: '2030-01-01' }) as const;
  const groups = [
    at('second', 2, null),
    at('first', 1, null),
    at('old', null, null),
    at('new', null, '2030-01-02'),
  ];
  expect(sortGroups(groups).map(({ id }) => id)).toEqual(['new', 'old', 'first', 'second']);
  expect(groups[0]?.id).toBe('second');
});

// In turn: an empty search, the title, a display name, a username, and no match. Case doesn't
// matter.
test('groups are found by title, by a member, or by nothing but spaces', () => {
  const tea = group('Tea', person('Ana', 'lu99'));
  expect(['  ', 'TE', 'an', 'LU9', 'coffee'].map((search) => groupMatches(tea, search))).toEqual([
    true,
    true,
    true,
    true,
    false,
  ]);
});

// Words between the first and the last are skipped. 🎈 and 𝒶 take two UTF-16 units each and must
// not be cut in half.
test.each([
  ['   ', '?'],
  ['ana', 'A'],
  ['ana de lu', 'AL'],
  ['🎈party 𝒶', '🎈𝒶'],
])('the initials of %j', (name, letters) => {
  expect(initials(name)).toBe(letters);
});

/**
 * Built in local time, where month 4 is May.
 */
const at = (day: number, hour: number, minute: number, second = 0) =>
  new Date(2030, 4, day, hour, minute, second).toISOString();

// The gap must stay under five minutes. A message dated earlier has a negative gap and still
// joins, and midnight splits two messages only 2 minutes apart.
test.each([
  ['4:59 later', at(1, 12, 0), 'a', at(1, 12, 4, 59), true],
  ['5:00 later', at(1, 12, 0), 'a', at(1, 12, 5), false],
  ['dated before', at(1, 12, 0), 'a', at(1, 11, 50), true],
  ['by somebody else', at(1, 12, 0), 'b', at(1, 12, 1), false],
  ['after midnight', at(1, 23, 59), 'a', at(2, 0, 1), false],
])('a message %s', (_, before, senderId, createdAt, joined) => {
  expect(continuesGroup({ senderId: 'a', createdAt: before }, { senderId, createdAt })).toBe(joined);
});

test('the first message joins nothing', () => {
  expect(continuesGroup(null, { senderId: 'a', createdAt: at(1, 12, 0) })).toBe(false);
});
