/*
 * Words the age of a time for display; `now` is in milliseconds.
 */
import { monthDay } from '@/rules';

const HOUR = 3600;
const DAY = 24 * HOUR;

export const secondsAgo = (time: string, now: number) => (now - Date.parse(time)) / 1000;

/** "5 min ago", "2 h ago", then the date. */
export function shortAgo(time: string, now: number) {
  const seconds = secondsAgo(time, now);
  // 30 seconds, or a time still to come, gives "1 min ago".
  if (seconds < HOUR) return `${Math.max(1, Math.floor(seconds / 60))} min ago`;
  return seconds < DAY ? `${Math.floor(seconds / HOUR)} h ago` : monthDay(time);
}
