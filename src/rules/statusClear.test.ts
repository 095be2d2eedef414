/*
 * Follows a status end both ways: a choice becomes an instant in a given zone, the instant becomes
 * a line of text, and a stored end becomes a choice again. Fixed instants and named zones keep the
 * results independent of the device's clock.
 */
import { statusClearChoiceFor, statusClearEndsAt, statusEndsLine } from './statusClear';
import { isTimeZone } from './zones';

const at = Date.parse;
const ends = (choice: 'today' | 'week', now: string, zone: string) =>
  new Date(statusClearEndsAt(choice, at(now), zone) ?? 0).toISOString().slice(0, 16);

// 16 January 2030 is a Wednesday.
test.each([
  ['today', '2030-01-16T20:00:00Z', 'America/Bogota', '2030-01-17T05:00'],
  ['week', '2030-01-16T20:00:00Z', 'America/Bogota', '2030-01-21T05:00'],
  ['week', '2030-01-20T20:00:00Z', 'America/Bogota', '2030-01-21T05:00'],
  ['week', '2030-01-21T20:00:00Z', 'America/Bogota', '2030-01-28T05:00'],
  ['today', '2030-01-17T04:59:00Z', 'America/Bogota', '2030-01-17T05:00'],
  ['today', '2030-12-31T12:00:00Z', 'Asia/Kolkata', '2030-12-31T18:30'],
  // The clocks jumped from midnight to one o'clock, and fell back from midnight to eleven.
  ['today', '2018-11-03T15:00:00Z', 'America/Sao_Paulo', '2018-11-04T03:00'],
  ['today', '2019-02-16T15:00:00Z', 'America/Sao_Paulo', '2019-02-17T03:00'],
] as const)('"%s" chosen at %s in %s', (choice, now, zone, expected) => {
  // For 'week', Wednesday gives (8 - 3) % 7 = 5 days to Monday and Sunday gives 1; on a Monday the
  // 0 becomes 7, so the end is a full week away.
  expect(ends(choice, now, zone)).toBe(expected);
});

// An end 90 minutes away leaves a remainder, hence "about", and 1.5 rounds to 2 hours. An end
// already past is held at 1 minute.
test.each([
  ['2030-01-16T15:00:00Z', 'today', 'Clears tonight at midnight'],
  ['2030-01-16T15:00:00Z', 'week', 'Clears Sunday night at midnight'],
  ['2030-01-16T15:00:00Z', '2030-01-16T16:30:00Z', 'Clears at 4:30 PM (in about 2 hours)'],
  ['2030-01-16T15:00:00Z', '2030-01-16T16:00:00Z', 'Clears at 4:00 PM (in 1 hour)'],
  ['2030-01-16T15:00:00Z', '2030-01-16T16:01:00Z', 'Clears at 4:01 PM (in about 1 hour)'],
  ['2030-01-16T15:00:00Z', '2030-01-16T15:30:00Z', 'Clears at 3:30 PM (in 30 minutes)'],
  ['2030-01-16T15:00:00Z', '2030-01-16T00:00:00Z', 'Clears at 12:00 AM (in 1 minute)'],
  ['2030-01-16T23:30:00Z', '2030-01-17T00:00:30Z', 'Clears tonight at midnight'],
  ['2030-01-16T15:00:00Z', null, 'Stays until you change it'],
  ['2030-01-16T15:00:00Z', 'soon', 'Stays until you change it'],
])('at %s, an end of %s', (now, end, expected) => {
  const time = end === 'today' || end === 'week' ? statusClearEndsAt(end, at(now), 'UTC') : end;
  const line = statusEndsLine(time, at(now), { timeZone: 'UTC', locale: 'en-US' });
  // Some locale data puts a narrow no-break space before PM, so white space is made plain before
  // comparing.
  expect(line.replace(/\s/g, ' ')).toBe(expected);
});

test('a stored end turns back into its choice', () => {
  const sunday = at('2030-01-20T12:00:00Z');
  const choiceAfter = (minutes: number) =>
    statusClearChoiceFor(new Date(sunday + minutes * 60_000).toISOString(), sunday, 'UTC');
  // The limits are inclusive: 45 minutes is still 30m, and 150 still 1h. Twelve hours after Sunday
  // noon both the day and the week end, and 'today' is tried first.
  expect([45, 46, 150, 151, 12 * 60].map(choiceAfter)).toEqual(['30m', '1h', '1h', '4h', 'today']);
  expect(statusClearChoiceFor('2030-01-21T00:00:00.000Z', at('2030-01-16T12:00:00Z'), 'UTC')).toBe('week');
  expect(statusClearChoiceFor(null, at('2030-01-16T12:00:00Z'))).toBe('never');
});

test('a time zone is a name that the device knows', () => {
  expect(['UTC', 'Europe/Paris', '', 'Nowhere/Land', 'x'.repeat(65), 5].map(isTimeZone)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
});
