/*
 * Holds `hhmm` to wrapping without a carry, so 24 and 60 give 00:00, and `parseHHMM` to reading
 * broken text as zeros.
 */
import { hhmm, parseHHMM } from './TimePicker';

test.each([
  [-1, 15, '23:15'],
  [24, 60, '00:00'],
  [9, -5, '09:55'],
])('hours and minutes wrap around, each by itself: %s %s', (hours, minutes, expected) => {
  expect(hhmm(hours, minutes)).toBe(expected);
});

test.each([
  ['21:05', [21, 5]],
  ['', [0, 0]],
  ['7', [7, 0]],
  ['ab:cd', [0, 0]],
])('reads "%s"', (text, expected) => {
  expect(parseHHMM(text)).toEqual(expected);
});
