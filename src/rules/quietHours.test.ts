/*
 * Checks quiet hours, the clock readings behind them and the send-later choices, all of which
 * depend on the wall clock. Quiet hours are tried in fixed zones, the choices in the device's own,
 * so the expected times there are built from local date parts.
 */
import { inQuietHours, minutesNowIn, timeOfDayLabel } from './quietHours';
import { sendLaterChoices } from './schedule';

const utc = (time: string) => Date.parse(`2030-01-15T${time}:00Z`);

test.each([
  ['22:00', '08:00', { '21:59': false, '22:00': true, '00:00': true, '07:59': true, '08:00': false }],
  ['08:00', '17:00', { '07:59': false, '08:00': true, '16:59': true, '17:00': false }],
  ['09:00', '09:00', { '08:59': false, '09:00': false }],
  ['7:00', '09:00', { '08:00': false }],
  ['22:00', '24:00', { '23:00': false }],
])('quiet from %s to %s', (from, to, moments) => {
  // Each moment maps to whether it is quiet: the start is included, the end is not, and equal or
  // malformed times are never quiet.
  for (const [time, quiet] of Object.entries(moments)) {
    // The time is part of the compared pair so that a failure shows which moment went wrong.
    expect([time, inQuietHours({ from, to, tz: 'UTC' }, utc(time))]).toEqual([time, quiet]);
  }
});

test("quiet hours go by the record's zone; an unknown one reads as UTC", () => {
  const night = { from: '22:00', to: '08:00' };
  // 14:00 UTC is 23:00 in Tokyo.
  expect(inQuietHours({ ...night, tz: 'Asia/Tokyo' }, utc('14:00'))).toBe(true);
  // 23:00 UTC in January is 18:00 in New York, before the night starts.
  expect(inQuietHours({ ...night, tz: 'America/New_York' }, utc('23:00'))).toBe(false);
  expect(minutesNowIn('Nowhere/Land', utc('10:30'))).toBe(630);
  expect(minutesNowIn('', utc('10:30'))).toBe(630);
  expect(minutesNowIn(undefined, new Date(2030, 0, 15, 10, 30).getTime())).toBe(630);
  expect(inQuietHours(null, utc('10:30'))).toBe(false);
});

test.each([
  ['00:05', '12:05 AM'],
  ['11:59', '11:59 AM'],
  ['12:30', '12:30 PM'],
  ['23:59', '11:59 PM'],
  ['9 o’clock', '12:00 AM'],
])('%s reads %s', (time, label) => {
  // A text that isn't a valid time of day reads as midnight.
  expect(timeOfDayLabel(time)).toBe(label);
});

test('the times to send later keep to the wall clock', () => {
  const choices = (...now: [number, number, number, number, number]) =>
    Object.fromEntries(sendLaterChoices(new Date(...now).getTime()).map(({ label, at }) => [label, at]));
  const at = (day: number, hour: number) => new Date(2030, 0, day, hour).getTime();

  // 13 January 2030 is a Sunday.
  expect(choices(2030, 0, 13, 19, 29)).toEqual({
    'In 1 hour': new Date(2030, 0, 13, 20, 29).getTime(),
    'Tonight, 8 PM': at(13, 20),
    'Tomorrow morning, 9 AM': at(14, 9),
    'Tomorrow, 1 PM': at(14, 13),
    'Monday, 9 AM': at(14, 9),
  });
  // At 19:30 exactly 30 minutes are left, and the choice needs more than that; at 19:29 above it
  // was still there.
  expect(choices(2030, 0, 14, 19, 30)).not.toHaveProperty(['Tonight, 8 PM']);
  // The 14th is itself a Monday, so the choice means the next one.
  expect(choices(2030, 0, 14, 19, 30)['Monday, 9 AM']).toBe(at(21, 9));
  expect(choices(2030, 0, 19, 23, 0)['Monday, 9 AM']).toBe(at(21, 9));
});
