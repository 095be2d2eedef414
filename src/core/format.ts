import { clockTime, daysFromNow, minuteClock, wordsOf } from '@/rules';

export const firstName = (name: string, fallback = '') => wordsOf(name)[0] ?? fallback;

const isTime = (time: string | number) => !Number.isNaN(new Date(time).getTime());

/** "March 4, 2030", in the device's language. */
export const longDate = (time: string | number) =>
  isTime(time)
    ? new Date(time).toLocaleDateString(undefined, { month: 'long', day: 'numeric', year: 'numeric' })
    : '';

/** The shortest text that tells when: the time today, then the day, then the date. */
export function listTime(time: string | number, now: string | number = Date.now()) {
  if (!isTime(time)) return '';
  const days = daysFromNow(time, now);
  if (days >= 0) return clockTime(time);
  if (days === -1) return 'Yesterday';
  const date = new Date(time);
  if (days >= -6) return date.toLocaleDateString(undefined, { weekday: 'short' });
  const year = date.getFullYear() === new Date(now).getFullYear() ? undefined : 'numeric';
  return date.toLocaleDateString(undefined, { month: 'short', day: 'numeric', year });
}

/** The length of a voice note, as "1:05". */
export const mmss = (ms: number) => minuteClock(Math.max(0, Math.round(ms / 1000)));

/** How long a call has been running, as "1:02:05" or "2:05". */
export function timer(start: string, now = Date.now()) {
  const seconds = Math.max(0, Math.floor((now - Date.parse(start)) / 1000));
  if (seconds < 3600) return minuteClock(seconds);
  const rest = minuteClock(seconds % 3600).padStart(5, '0');
  return `${Math.floor(seconds / 3600)}:${rest}`;
}

const KB = 1024;
const MB = KB * KB;

export function fileSize(bytes: number) {
  if (bytes < KB) return `${bytes} B`;
  if (bytes < MB) return `${Math.round(bytes / KB)} KB`;
  return `${(bytes / MB).toFixed(bytes < 10 * MB ? 1 : 0)} MB`;
}
