import { dayGap, dayIn, isBirthdayOn, yearInGlowSeason } from './calendar';
import { glowLabel, glowNow, hangMinutesLeft, lightGlow } from './glows';

const glow = (level: number, lastDay: string) => ({ level, days: 9, best: 12, lastDay });

test.each([
  ['never lit', { level: 0, days: 0, best: 0, lastDay: '' }, { level: 1, days: 1, best: 1 }],
  ['lit yesterday', glow(3, '2030-05-09'), { level: 4, days: 10, best: 12 }],
  ['at its brightest', glow(5, '2030-05-09'), { level: 5, days: 10, best: 12 }],
  ['two days missed', glow(3, '2030-05-07'), { level: 2, days: 10, best: 12 }],
  ['four days missed', glow(3, '2030-05-05'), { level: 1, days: 1, best: 12 }],
  ['lit today already', glow(3, '2030-05-10'), { level: 3, days: 9, best: 12 }],
])('lighting a glow: %s', (_, before, after) => {
  expect(lightGlow(before, '2030-05-10')).toEqual({ ...after, lastDay: '2030-05-10' });
});

test.each([
  ['lit today', glow(3, '2030-05-10'), { level: 3, litToday: true }],
  ['lit yesterday', glow(3, '2030-05-09'), { level: 3, litToday: false }],
  ['lit two days ago', glow(3, '2030-05-08'), { level: 2, litToday: false }],
  ['lit in another time zone’s tomorrow', glow(3, '2030-05-11'), { level: 3, litToday: false }],
])('a glow %s', (_, stored, shown) => {
  expect(glowNow(stored, '2030-05-10')).toEqual({ days: 9, best: 12, ...shown });
});

test('a glow that has gone out isn’t shown', () => {
  expect(glowNow(glow(1, '2030-05-08'), '2030-05-10')).toBeNull();
  expect(glowNow(glow(3, ''), '2030-05-10')).toBeNull();
});

test('only the highest level is bright', () => {
  expect([4, 5].map((level) => glowLabel({ level, days: 12 }))).toEqual([
    '12-day glow',
    'Bright 12-day glow',
  ]);
});

test.each([
  [75 * 60, 60],
  [59 * 60 + 10, 60],
  [59 * 60, 59],
  [10, 1],
])('free for %d s more', (seconds, minutes) => {
  const now = Date.parse('2030-05-10T12:00:00Z');
  expect(hangMinutesLeft(new Date(now + seconds * 1000).toISOString(), now)).toBe(minutes);
});

test('days between dates', () => {
  expect(dayGap('2028-02-28', '2028-03-01')).toBe(2);
  expect(dayGap('2028-03-01', '2028-02-28')).toBe(-2);
});

test.each([
  ['Pacific/Auckland', '2030-05-11'],
  ['America/Los_Angeles', '2030-05-10'],
  ['Not/A_Zone', '2030-05-10'],
])('the day in %s', (zone, day) => {
  expect(dayIn('2030-05-10T20:00:00Z', zone)).toBe(day);
});

test.each([
  ['1990-05-10', '2030-05-10', true],
  ['1990-05-10', '2030-05-11', false],
  ['2000-02-29', '2027-02-28', true],
  ['2000-02-29', '2028-02-28', false],
  ['2000-02-29', '2028-02-29', true],
  ['2000-02-29', '2100-02-28', true],
])('born %s, on %s: %s', (birthday, day, expected) => {
  expect(isBirthdayOn(birthday, day)).toBe(expected);
});

test.each([
  [new Date(2030, 0, 15), 2029, false],
  [new Date(2030, 0, 16), 2030, true],
  [new Date(2030, 10, 30), 2030, true],
  [new Date(2030, 11, 1), 2030, false],
])('the recap on %s', (date, year, soFar) => {
  expect(yearInGlowSeason(date)).toEqual({ year, soFar });
});
