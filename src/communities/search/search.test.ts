/*
 * Checks the parts of the search that need no screen: how hits are grouped and counted, when there
 * is enough to search for, and which days are offered.
 */
import type { SearchHit } from '@/core/constellationRecords';
import type { Person } from '@/core/records';
import { message } from '../../../test/records';
import { NO_FILTERS, searchFor } from './filters';
import { countLine, daysBefore, rowsOf } from './rows';

const hit = (nebula: string, id: string): SearchHit => ({
  nebula: { id: nebula, name: nebula },
  message: message({ id }),
});

test('hits stand by nebula, also those of a later page', () => {
  // Nebula a comes up again after b, as it can when a further page is added. Its second hit has to
  // join the first group, not open another.
  const hits = [hit('a', '1'), hit('b', '2'), hit('a', '3')];
  expect(rowsOf(hits).map((row) => ('hit' in row ? row.key : `${row.name} ${row.count}`))).toEqual([
    'a 2',
    '1',
    '3',
    'b 1',
    '2',
  ]);
  expect(countLine(hits, true)).toBe('3+ messages in 2 nebulas · newest first');
  expect(countLine(hits.slice(0, 1), false)).toBe('1 message in 1 nebula · newest first');
});

/**
 * The cast lets an id do for a whole person: `searchFor` reads nothing else of one.
 */
const ann = { id: 'ann' } as Person;
const today = { label: 'Today', at: '2030-05-02T00:00:00.000Z' };

test.each([
  ['one letter', 'a', {}, false],
  ['one letter of somebody', 'a', { from: ann }, true],
  ['two letters', ' ab ', {}, true],
  ['a day alone', '', { before: today }, false],
  ['a picture', '', { has: 'image' as const }, true],
])('%s: searched or not', (_, text, filters, expected) => {
  expect(searchFor(text, { ...NO_FILTERS, ...filters }) !== null).toBe(expected);
});

test('the days to search before go back a week, each to where it begins', () => {
  // Months count from 0, so this is Wednesday, 1 May 2030, at 15:00 local time. On the first of a
  // month, the days before reach back into April.
  const days = daysBefore(new Date(2030, 4, 1, 15));
  expect(days.map(({ label }) => label)).toEqual([
    'Today',
    'Yesterday',
    'Monday',
    'Sunday',
    'Saturday',
    'Friday',
    'Thursday',
  ]);
  // 'Today' is searched up to the start of 2 May, 'Yesterday' up to that of 1 May, and 'Monday' up
  // to that of 29 April. `getDate` reads local time, as `daysBefore` does when it builds the days.
  expect(days.slice(0, 3).map(({ at }) => new Date(at).getDate())).toEqual([2, 1, 29]);
});
