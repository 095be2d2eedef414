/*
 * Checks the small rules behind a nebula's chat with fixed clocks: how the time of the last visit
 * is worded, which message counts as the first new one, how a time-out counts down, and which
 * voice nebula is offered.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { message } from '../../../test/records';
import { busiestVoice } from './busiestVoice';
import { firstNewId, sinceLabel } from './sinceLastVisit';
import { timeLeft } from './timeLeft';

/**
 * Without a zone this is noon local time, so the expected hours hold wherever the tests run.
 */
const NOON = new Date('2030-05-15T12:00:00').getTime();
const HOUR = 3_600_000;

// 143 hours before Wednesday noon is Thursday, May 9, 1 PM. One hour more makes six full days, and
// the weekday gives way to the date.
test.each([
  ['today', 1 * HOUR, /^11:00 AM$/],
  ['five days and 23 hours ago', 143 * HOUR, /^Thu 1:00 PM$/],
  ['exactly six days ago', 144 * HOUR, /^May 9, 12:00 PM$/],
  ['tomorrow, by a phone whose clock is behind', -24 * HOUR, /^Thu 12:00 PM$/],
])('when I left: %s', (_, ago, label) => {
  // A formatter may put a narrow no-break space before AM or PM.
  expect(sinceLabel(new Date(NOON - ago).toISOString(), NOON).replace(/\s/g, ' ')).toMatch(label);
});

test('what is new begins with what somebody else wrote after I left', () => {
  const at = (second: number) => new Date(NOON + 1000 * second).toISOString();
  const list = [
    message({ id: 'at the same time', senderId: 'theo', createdAt: at(0) }),
    message({ id: 'mine', senderId: 'me', createdAt: at(1) }),
    message({ id: 'joined', senderId: 'theo', createdAt: at(2), event: { type: 'left' } }),
    message({ id: 'new', senderId: 'theo', createdAt: at(3) }),
    message({ id: 'newer', senderId: 'theo', createdAt: at(4) }),
  ];
  // Skipped are the one written at the very moment of leaving, my own and the event.
  expect(firstNewId(list, at(0), 'me')).toBe('new');
  expect(firstNewId(list.slice(0, 3), at(0), 'me')).toBeNull();
});

// Part of a second counts as a whole one, and a time that is past stays at zero.
test.each([
  [-5, '0:00'],
  [0.2, '0:01'],
  [3599, '59:59'],
  [3600, '1 h 0 m'],
  [86_399, '23 h 59 m'],
  [90_000, '1 d 1 h'],
])('a time-out with %d seconds left', (seconds, text) => {
  expect(timeLeft(new Date(NOON + 1000 * seconds).toISOString(), NOON)).toBe(text);
});

test('offers the voice nebula with the most people, never my own or one that is hidden from me', () => {
  const entry = (nebulaId: string, people: number) => ({ nebulaId, userIds: Array(people).fill('x') });
  const c = {
    nebulas: ['a', 'b', 'mine'].map((id) => ({ id })),
    voice: [entry('hidden', 9), entry('mine', 8), entry('a', 5), entry('b', 5)],
  } as unknown as ConstellationDetail;
  // "a" and "b" tie at 5, and only a larger count replaces the first one found.
  expect(busiestVoice(c, 'mine')).toEqual({ nebula: { id: 'a' }, count: 5 });
  expect(busiestVoice({ ...c, voice: [] }, undefined)).toBeNull();
});
