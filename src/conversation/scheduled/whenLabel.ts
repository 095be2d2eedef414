/*
 * Words a time relative to a `now` that the caller supplies.
 */
import { clockTime, daysFromNow, timeWriter } from '@/rules';

type Time = string | number;

const dateWithWeekday = timeWriter({ weekday: 'short', month: 'short', day: 'numeric' });

/** "Today", "Tomorrow", "Wed, Dec 23" */
export function dayName(at: Time, now: Time): string {
  const days = daysFromNow(at, now);
  // Yesterday, at -1, gets no word of its own and falls through to the date.
  return days === 0 ? 'Today' : days === 1 ? 'Tomorrow' : dateWithWeekday(at);
}

/** "Tomorrow, 9:00 AM" */
export const whenLabel = (at: Time, now: Time): string => `${dayName(at, now)}, ${clockTime(at)}`;
