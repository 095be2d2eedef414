import { twelveHourClock } from './times';
import { wallClock } from './zones';

/** Times are "HH:MM"; `to` itself is no longer quiet. */
export type QuietHours = {
  from: string;
  to: string;
  /** The zone of both times; without one, the device's. */
  tz?: string | null;
  /** Whether calls ring all the same. */
  calls?: boolean | null;
};

export const QUIET_DEFAULT = { from: '22:00', to: '08:00' } as const satisfies QuietHours;

export const isTimeOfDay = (value: unknown): value is string =>
  typeof value === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(value);

const minutesOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

export const timeOfDayLabel = (time: string) => twelveHourClock(isTimeOfDay(time) ? minutesOf(time) : 0);

/** Minutes since midnight; an unknown zone counts as UTC. */
export function minutesNowIn(timeZone: string | null | undefined, now: number) {
  let clock = now;
  try {
    clock = wallClock(now, timeZone ?? undefined);
  } catch {}
  return Math.floor(clock / 60_000) % (24 * 60);
}

export function inQuietHours(quiet: QuietHours | null | undefined, now: number) {
  if (!quiet || !isTimeOfDay(quiet.from) || !isTimeOfDay(quiet.to)) return false;
  const start = minutesOf(quiet.from);
  const end = minutesOf(quiet.to);
  const minutes = minutesNowIn(quiet.tz, now);
  if (start <= end) return start <= minutes && minutes < end;
  return minutes >= start || minutes < end;
}
