type Time = string | number;

let journeys = 0;

/** The device is in another time zone. */
export const renewTimeWriters = () => {
  journeys++;
};

/** Making a formatter takes much longer than using it, so it is kept until the device is in another time zone. */
export function keptFormat(locale: string | undefined, options: Intl.DateTimeFormatOptions) {
  let made = -1;
  let format: Intl.DateTimeFormat;
  return () => {
    if (made !== journeys) format = new Intl.DateTimeFormat(locale, options);
    made = journeys;
    return format;
  };
}

/** Writes times in the device's language. */
export function timeWriter(options: Intl.DateTimeFormatOptions) {
  const format = keptFormat(undefined, options);
  return (time: Time) => {
    const date = new Date(time);
    return Number.isNaN(date.getTime()) ? String(date) : format().format(date);
  };
}

/** "4:05 PM" */
export const clockTime = timeWriter({ hour: 'numeric', minute: '2-digit' });
/** "Mon" */
export const shortWeekday = timeWriter({ weekday: 'short' });
/** "Mar 4" */
export const monthDay = timeWriter({ month: 'short', day: 'numeric' });
/** "Mar 2030" */
export const monthYear = timeWriter({ month: 'short', year: 'numeric' });
/** "Mar 4, 2030" */
export const shortDate = timeWriter({ month: 'short', day: 'numeric', year: 'numeric' });

const longDay = timeWriter({ weekday: 'long', month: 'long', day: 'numeric' });
const longDayOfYear = timeWriter({ weekday: 'long', month: 'long', day: 'numeric', year: 'numeric' });

/** "Today", "Yesterday", "Monday, March 4" */
export function dayLabel(time: Time, now: Time) {
  const days = daysFromNow(time, now);
  if (days === 0) return 'Today';
  if (days === -1) return 'Yesterday';
  const thisYear = new Date(time).getFullYear() === new Date(now).getFullYear();
  return thisYear ? longDay(time) : longDayOfYear(time);
}

/** Calendar days from now's day to the time's, on this device: -1 is yesterday. */
export function daysFromNow(time: Time, now: Time) {
  const midnight = (at: Time) => new Date(at).setHours(0, 0, 0, 0);
  // Rounded, since a day can have 23 or 25 hours.
  return Math.round((midnight(time) - midnight(now)) / 86_400_000);
}

export function isSameDay(a: Time, b: Time) {
  const one = new Date(a);
  const other = new Date(b);
  return (
    one.getDate() === other.getDate() &&
    one.getMonth() === other.getMonth() &&
    one.getFullYear() === other.getFullYear()
  );
}

/** "9:05 PM" in every language, for minutes since midnight. */
export function twelveHourClock(minutes: number) {
  const hour = Math.floor(minutes / 60);
  return `${hour % 12 || 12}:${String(minutes % 60).padStart(2, '0')} ${hour < 12 ? 'AM' : 'PM'}`;
}

/** "1:05"; the minutes don't wrap into hours. */
export const minuteClock = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

/** "1:05", and "1:02:05" from an hour on. */
export const hourClock = (seconds: number) =>
  seconds < 3600
    ? minuteClock(seconds)
    : `${Math.floor(seconds / 3600)}:${minuteClock(seconds % 3600).padStart(5, '0')}`;
