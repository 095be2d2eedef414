/*
 * Moves a faked device from London to Tokyo, and lets the minute's look notice it.
 */
import { clockTime } from '@/rules';
import { followTimeZone, useTimeZone } from './timeZone';

test('after a journey, times are those of the new place', () => {
  jest.useFakeTimers();
  // Taken before the spy replaces it: the mock would otherwise call itself for ever.
  const { DateTimeFormat } = Intl;
  let timeZone = 'Europe/London';
  jest
    .spyOn(Intl, 'DateTimeFormat')
    .mockImplementation((_, options) => new DateTimeFormat('en-GB', { timeZone, ...options }));
  const noon = '2030-01-01T12:00:00Z';
  followTimeZone();
  jest.advanceTimersByTime(60_000);
  expect(clockTime(noon)).toBe('12:00');
  timeZone = 'Asia/Tokyo';
  jest.advanceTimersByTime(60_000);
  expect([clockTime(noon), useTimeZone.getState()]).toEqual(['21:00', 'Asia/Tokyo']);
});
