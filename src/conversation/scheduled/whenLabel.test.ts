/*
 * Pins the wording of days and the rounding of the first custom time.
 */
import { inAnHour } from './SendLaterSheet';
import { whenLabel } from './whenLabel';

/**
 * Month 11 is December, as months count from zero.
 */
const at = (day: number, hour: number, minute = 0, second = 0) =>
  new Date(2026, 11, day, hour, minute, second).getTime();

test.each([
  [at(21, 23, 59), 'Today, 11:59 PM'],
  [at(22, 0), 'Tomorrow, 12:00 AM'],
  [at(23, 9), 'Wed, Dec 23, 9:00 AM'],
  [at(20, 9), 'Sun, Dec 20, 9:00 AM'],
])('names days from today on', (time, expected) => {
  // Some runtimes put a narrow no-break space before AM and PM.
  expect(whenLabel(time, at(21, 12)).replace('\u202f', ' ')).toBe(expected);
});

// The last row carries over midnight: 22:57 becomes 23:57, then 00:00 of the next day.
test.each([
  [at(21, 10, 58, 30), at(21, 12)],
  [at(21, 10, 55), at(21, 11, 55)],
  [at(21, 11, 56), at(21, 13)],
  [at(21, 22, 57), at(22, 0)],
])('the first time to be changed is in an hour, at the next five minutes', (now, expected) => {
  expect(inAnHour(now)).toBe(expected);
});
