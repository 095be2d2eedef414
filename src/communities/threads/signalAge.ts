import { secondsAgo, shortAgo } from '@/core/shortAgo';

const DAY = 86_400;

/** How long ago somebody last wrote in a signal. */
export function signalAge(time: string, now: number) {
  const seconds = secondsAgo(time, now);
  if (seconds < 60) return 'just now';
  return seconds >= DAY && seconds < 2 * DAY ? 'yesterday' : shortAgo(time, now);
}
