import { isOneOf, plural } from './text';
import { wallClock } from './zones';

export const STATUS_CLEAR_AFTER = ['30m', '1h', '4h', 'today', 'week', 'never'] as const;
export type StatusClearAfter = (typeof STATUS_CLEAR_AFTER)[number];

export const STATUS_CLEAR_LABEL: Record<StatusClearAfter, string> = {
  '30m': '30 minutes',
  '1h': '1 hour',
  '4h': '4 hours',
  today: 'Today',
  week: 'This week',
  never: 'Never',
};

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

export const isStatusClearAfter = (value: unknown): value is StatusClearAfter =>
  isOneOf(STATUS_CLEAR_AFTER, value);

/** When a choice clears the status; the days are those of the zone, or of this device without one. */
export function statusClearEndsAt(choice: StatusClearAfter, now: number, timeZone?: string) {
  switch (choice) {
    case 'never':
      return null;
    case '30m':
      return now + 30 * MINUTE;
    case '1h':
      return now + 60 * MINUTE;
    case '4h':
      return now + 240 * MINUTE;
    default: {
      const today = dayOf(wallClock(now, timeZone));
      const toMonday = (8 - new Date(today).getUTCDay()) % 7 || 7;
      return startOfDay(today + (choice === 'today' ? 1 : toMonday) * DAY, timeZone);
    }
  }
}

const dayOf = (clock: number) => Math.floor(clock / DAY) * DAY;

/** The first instant of a day, which is given by what a clock shows at its midnight. */
function startOfDay(midnight: number, timeZone?: string) {
  const offsetAt = (at: number) => wallClock(at, timeZone) - Math.floor(at / 1000) * 1000;
  // The second look corrects the first where the clocks change in between.
  const guess = midnight - offsetAt(midnight);
  const start = midnight - offsetAt(guess);
  // Clocks that jump over midnight show the day before: the day begins as much later.
  return start + Math.max(midnight - wallClock(start, timeZone), 0);
}

type Time = number | string | null | undefined;

const instantOf = (time: Time) => (typeof time === 'string' ? Date.parse(time) : (time ?? Number.NaN));

/** "Clears tonight at midnight", "Clears at 4:30 PM (in about 2 hours)" */
export function statusEndsLine(
  endsAt: Time,
  now: number,
  { timeZone, locale }: { timeZone?: string; locale?: string } = {},
) {
  const end = instantOf(endsAt);
  if (Number.isNaN(end)) return 'Stays until you change it';

  const clock = wallClock(end, timeZone);
  if (clock - dayOf(clock) < MINUTE && end > now) {
    const lastDay = dayOf(clock) - DAY;
    if (lastDay === dayOf(wallClock(now, timeZone))) return 'Clears tonight at midnight';
    const format = { weekday: 'long', timeZone: 'UTC' } as const;
    const weekday = new Date(lastDay).toLocaleDateString(locale ?? 'en-US', format);
    return `Clears ${weekday} night at midnight`;
  }
  const time = new Date(end).toLocaleTimeString(locale, { hour: 'numeric', minute: '2-digit', timeZone });
  return `Clears at ${time} (${timeLeft(Math.max(Math.round((end - now) / MINUTE), 1))})`;
}

function timeLeft(minutes: number) {
  if (minutes < 60) return `in ${plural(minutes, 'minute')}`;
  return `in ${minutes % 60 ? 'about ' : ''}${plural(Math.round(minutes / 60), 'hour')}`;
}

/** The choice that a stored end came from, or the nearest to it. */
export function statusClearChoiceFor(endsAt: Time, now: number, timeZone?: string): StatusClearAfter {
  const end = instantOf(endsAt);
  if (Number.isNaN(end)) return 'never';
  if (end === statusClearEndsAt('today', now, timeZone)) return 'today';
  if (end === statusClearEndsAt('week', now, timeZone)) return 'week';
  const minutes = (end - now) / MINUTE;
  if (minutes <= 45) return '30m';
  return minutes <= 150 ? '1h' : '4h';
}
