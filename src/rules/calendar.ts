import { isTimeZone, wallClock } from './zones';

/** In English, whatever the device's language. */
export const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
export const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** The YYYY-MM-DD of an instant in a time zone: the device's without one, UTC for an unknown one. */
export function dayIn(instant: Date | number | string, timeZone?: string) {
  const zone = timeZone === undefined || isTimeZone(timeZone) ? timeZone : 'UTC';
  return new Date(wallClock(new Date(instant).getTime(), zone)).toISOString().slice(0, 10);
}

/** Whole days from one YYYY-MM-DD to another. */
export const dayGap = (from: string, to: string) =>
  Math.round((utcMidnight(to) - utcMidnight(from)) / 86400000);

const utcMidnight = (day: string) =>
  Date.UTC(Number(day.slice(0, 4)), Number(day.slice(5, 7)) - 1, Number(day.slice(8, 10)));

/** Somebody born on 29 February celebrates on the 28th in years without one. */
export function isBirthdayOn(birthday: string, day: string) {
  const born = birthday.slice(5, 10);
  const today = day.slice(5, 10);
  return born === today || (born === '02-29' && today === '02-28' && !isLeapYear(Number(day.slice(0, 4))));
}

const isLeapYear = (year: number) => (year % 4 === 0 && year % 100 !== 0) || year % 400 === 0;

/** The year that the yearly recap looks back on, and whether it's still running. */
export function yearInGlowSeason(date: Date) {
  const year = date.getFullYear();
  const month = date.getMonth();
  if (month === 0 && date.getDate() <= 15) return { year: year - 1, soFar: false };
  return { year, soFar: month !== 11 };
}
