/*
 * Feeds a finder unread counts, messages and times of arrival, and checks which message it names
 * as the first new one. A finder remembers earlier calls, so the order of calls within a test
 * matters.
 */
import { chat, message } from '../../../test/records';
import { makeFinder } from './useFirstNew';

/**
 * Minutes aren't padded, so they need two digits.
 */
const at = (minute: number) => `2030-05-01T10:${minute}:00.000Z`;
const CAME = Date.parse(at(30));
const said = (id: string, minute: number, more = {}) => message({ id, createdAt: at(minute), ...more });
const list = [
  said('read', 10),
  said('first', 11),
  said('mine', 12, { senderId: 'me' }),
  said('deleted', 13, { deleted: true }),
  said('joined', 14, { event: { type: 'joined' } }),
  said('last', 15),
];
const unread = (unreadCount: number, lastMessage = list.at(-1) ?? null) => chat({ unreadCount, lastMessage });

// Only 'read', 'first' and 'last' count, so a count of 4 runs out of messages and gives null.
test.each([
  ['nothing', 0, null],
  ['the last one', 1, 'last'],
  ['of two, the first: neither mine, nor a deleted one, nor what merely happened', 2, 'first'],
  ['more than are held', 4, null],
])('what was new when I came: %s', (_, count, expected) => {
  expect(makeFinder()(unread(count), list, CAME, 'me')).toBe(expected);
});

test('what is new stays where it was while I read and others write, until I come back to more', () => {
  const find = makeFinder();
  // Told as read before any message is held.
  expect(find(unread(2), undefined, CAME, 'me')).toBeNull();
  // A count of zero doesn't erase the 2 noted before.
  expect(find(unread(0), undefined, CAME, 'me')).toBeNull();
  expect(find(unread(0), list, CAME, 'me')).toBe('first');

  const more = [...list, said('written while I look', 31), said('written while I was away', 40)];
  expect(find(unread(1, more[6]), more.slice(0, 7), CAME, 'me')).toBe('first');
  expect(find(unread(0), more, CAME, 'me')).toBe('first');
  expect(find(unread(1, more[7]), more, CAME, 'me')).toBe('first');
  // A later arrival alone changes nothing: it takes a new unread count as well.
  expect(find(unread(0), more, Date.parse(at(45)), 'me')).toBe('first');
  expect(find(unread(1, more[7]), more, Date.parse(at(45)), 'me')).toBe('written while I was away');
});

test('an answer that counts a message that I saw coming as unread marks nothing', () => {
  const seen = [...list, said('seen', 31)];
  // It was written at 10:31, past my arrival at 10:30 plus the five seconds allowed for clocks.
  expect(makeFinder()(unread(1, seen.at(-1)), seen, CAME, 'me')).toBeNull();
});
