import { monthDay } from '@/rules';

/** How long ago somebody last wrote in a signal. */
export function signalAge(time: string, now: number) {
  const seconds = (now - Date.parse(time)) / 1000;
  if (seconds < 60) return 'just now';
  if (seconds < 3600) return `${Math.floor(seconds / 60)} min ago`;
  if (seconds < 86_400) return `${Math.floor(seconds / 3600)} h ago`;
  return seconds < 172_800 ? 'yesterday' : monthDay(time);
}
