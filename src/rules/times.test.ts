/*
 * Checks that day labels follow the calendar: almost 47 hours back is still Yesterday.
 */
import { dayLabel } from './times';

/**
 * Built in local time, because dayLabel compares days on the device.
 */
const local = (month: number, day: number, hour = 12, minute = 0) =>
  new Date(2030, month - 1, day, hour, minute).toISOString();

test.each([
  [local(3, 1, 0, 1), 'Today'],
  [local(2, 28, 0, 1), 'Yesterday'],
  [local(3, 2), 'Saturday, March 2'],
  [new Date(2029, 2, 5).toISOString(), 'Monday, March 5, 2029'],
])('%s seen on 1 March 2030', (time, label) => {
  expect(dayLabel(time, local(3, 1, 23))).toBe(label);
});
