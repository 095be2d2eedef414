/*
 * Checks how messages of others are counted back to an anchor, and how that count is worded.
 */
import type { Message } from '@/core/records';
import { newLabel, newSince } from './newSince';

const message = (id: string, senderId: string, event: unknown = null) => ({ id, senderId, event }) as Message;
const messages = [
  message('1', 'theo'),
  message('2', 'me'),
  message('3', 'theo'),
  message('4', 'theo', { type: 'left' }),
  message('5', 'me'),
  message('6', 'kofi'),
];

// After '2' come '3' and '6' from others; '4' is an event line and '5' is mine, which makes two.
test.each([
  ['counts what others wrote since', '2', 2],
  ['nothing since the newest', '6', 0],
  ['nothing once the message is gone', 'local-1', 0],
  ['nothing for somebody who never left', null, 0],
])('%s', (_, anchor, expected) => {
  expect(newSince(messages, anchor, 'me')).toBe(expected);
});

test('a large number is cut', () => {
  expect([newLabel(99), newLabel(100)]).toEqual(['99 new', '99+ new']);
});
