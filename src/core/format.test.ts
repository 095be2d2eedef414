/*
 * Pins down the short texts for times, ages, call lengths and names. Times are built in the local
 * zone around one fixed noon, so the results don't hang on the real clock or the zone of the
 * machine.
 */
import { firstName, listTime, longDate, namesApart, shortAge, timer, wholeNamesApart } from './format';

const NOW = new Date(2030, 4, 15, 12).getTime();
/**
 * Takes months from 1, unlike Date, so local(5, 14) is May 14.
 */
const local = (month: number, day: number, hour = 0, minute = 0, year = 2030) =>
  new Date(year, month - 1, day, hour, minute).getTime();

// Days are counted by the calendar, not by 24 hours: 23:59 of the day before is "Yesterday" at
// noon. Weekdays reach six days back; the seventh shows its date.
test.each([
  ['today', local(5, 15, 9, 5), /9:05/],
  ['late yesterday', local(5, 14, 23, 59), /^Yesterday$/],
  ['six days ago', local(5, 9), /^Thu$/],
  ['a minute before that', local(5, 8, 23, 59), /^May 8$/],
  ['another year', local(12, 31, 0, 0, 2029), /^Dec 31, 2029$/],
  ['not a time', 'soon', /^$/],
])('a list tells when: %s', (_, time, expected) => {
  expect(listTime(time, NOW)).toMatch(expected);
});

// 3,725 s are 1 h, 2 min and 5 s. 65.9 s are cut to 65, not rounded, and a start in the future
// counts as 0.
test.each([
  [timer(new Date(NOW - 3_725_000).toISOString(), NOW), '1:02:05'],
  [timer(new Date(NOW - 65_900).toISOString(), NOW), '1:05'],
  [timer(new Date(NOW + 5000).toISOString(), NOW), '0:00'],
  [firstName('  Ada  Lovelace '), 'Ada'],
  [firstName('  ', 'Someone'), 'Someone'],
  [firstName('שלום כהן'), '\u200eשלום\u200e'],
  [longDate('never'), ''],
])('%s', (shown, expected) => {
  expect(shown).toBe(expected);
});

test.each([
  [20, 'now'],
  [40, '1m'],
  [59.4 * 60, '59m'],
  [89 * 60, '1h'],
  [90 * 60, '2h'],
  [23.6 * 3600, 'May 14'],
])('%d s ago', (seconds, expected) => {
  expect(shortAge(new Date(NOW - seconds * 1000).toISOString(), NOW)).toBe(expected);
});

test('people are called by as little as tells them apart', () => {
  const people = ['Maya Lindqvist', 'Zora Berg', 'Zora Dahl', 'Zora Dahl', 'Ada', 'Ada Bell'].map(
    (displayName, at) => ({ id: `${at}`, username: `user${at}`, displayName }),
  );
  // Listing everyone twice changes nothing, since names are counted by the ids that bear them.
  // "Ada" is also the first name of Ada Bell, so the one with no other name gets the username.
  expect(people.map(namesApart([...people, ...people]))).toEqual([
    'Maya',
    'Zora Berg',
    'Zora Dahl (@user2)',
    'Zora Dahl (@user3)',
    'Ada (@user4)',
    'Ada Bell',
  ]);
  expect(people.map(wholeNamesApart(people))).toEqual([
    'Maya Lindqvist',
    'Zora Berg',
    'Zora Dahl (@user2)',
    'Zora Dahl (@user3)',
    'Ada (@user4)',
    'Ada Bell',
  ]);
});
