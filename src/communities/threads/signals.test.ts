/*
 * Checks how a signal's age is worded around each change of unit, and how tags are chosen and
 * required.
 */
import { needsTag, toggleTag } from './newSignal';
import { signalAge } from './signalAge';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

test.each([
  ['just now', MINUTE - 1],
  ['1 min ago', MINUTE],
  ['59 min ago', HOUR - 1],
  ['1 h ago', HOUR],
  ['yesterday', 24 * HOUR],
  ['Mar 2', 48 * HOUR],
])('%s', (age, ms) => {
  const now = Date.parse('2030-03-04T12:00:00Z');
  expect(signalAge(new Date(now - ms).toISOString(), now)).toBe(age);
});

test('three tags at most, and none is asked of whom none is open to', () => {
  // After a, b and c there is no room, so d is passed over; the second a takes a out, and then d
  // fits.
  expect(['a', 'b', 'c', 'd', 'a', 'd'].reduce(toggleTag, [] as string[])).toEqual(['b', 'c', 'd']);
  const tag = { id: 'a', name: 'news', color: 'blue', staffOnly: true } as const;
  const forum = { tags: [tag], requireTag: true };
  expect([needsTag(forum, false), needsTag(forum, true)]).toEqual([false, true]);
});
