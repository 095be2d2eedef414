/*
 * Turns a planned event's stored time strings into what people read about it: a phase, a relative
 * label, a calendar tile, a clock time and a one-line text. The phase functions take the current
 * time as an argument, so they give the same answer for the same input. eventWhenLabel asks
 * eventPhase first and counts down only for an event still to start. The tile and the clock time
 * are read in a given zone or the device's own, and the zone-name formatters are kept in a map the
 * whole module shares.
 */
import { MONTHS, WEEKDAYS } from './calendar';
import { minutesNowIn } from './quietHours';
import { plural } from './text';
import { daysFromNow, keptFormat, twelveHourClock } from './times';
import { isTimeZone, wallClock } from './zones';

export const EVENT_REMINDER_MINUTES = 15;
/** How long an event without an end lasts. */
export const EVENT_DEFAULT_HOURS = 3;

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const SOON = 15 * MINUTE;

export const RSVP_ANSWERS = [
  { id: 'going', name: 'Going' },
  { id: 'maybe', name: 'Maybe' },
  { id: 'no', name: "Can't go" },
] as const;

export type RsvpAnswer = (typeof RSVP_ANSWERS)[number]['id'];

export const isRsvpAnswer = (value: unknown): value is RsvpAnswer =>
  RSVP_ANSWERS.some(({ id }) => id === value);

export const rsvpSummary = (going: number, maybe: number) =>
  `${going} going${maybe ? ` · ${maybe} maybe` : ''}`;

export type EventPhase = 'cancelled' | 'ended' | 'live' | 'soon' | 'upcoming';

export type Timed = { startsAt: string; endsAt?: string | null };
type Planned = Timed & { cancelledAt?: string | null };

/**
 * Without an end, an event that starts at 18:00 is over at 21:00.
 */
export const eventEnd = ({ startsAt, endsAt }: Timed) =>
  endsAt ? Date.parse(endsAt) : Date.parse(startsAt) + EVENT_DEFAULT_HOURS * HOUR;

/**
 * The order of the checks matters: a cancellation beats every phase read off the clock, and the
 * end is tested before the start. The moment of the end already counts as ended, the moment of the
 * start as live.
 */
export function eventPhase(event: Planned, now: number): EventPhase {
  const start = Date.parse(event.startsAt);
  if (event.cancelledAt) return 'cancelled';
  if (now >= eventEnd(event)) return 'ended';
  if (now >= start) return 'live';
  // Exactly 15 minutes before the start is soon; a millisecond earlier is still upcoming.
  return start - now <= SOON ? 'soon' : 'upcoming';
}

/** "Starts in 5 min", "Tomorrow", "Happening now" */
export function eventWhenLabel(event: Planned, now: number) {
  const phase = eventPhase(event, now);
  if (phase === 'cancelled') return 'Cancelled';
  if (phase === 'ended') return 'Ended';
  if (phase === 'live') return 'Happening now';
  const left = Date.parse(event.startsAt) - now;
  // Rounded up, so 61 seconds left read as 2 min and the label never says 0.
  const minutes = Math.max(Math.ceil(left / MINUTE), 1);
  if (minutes < 60) return `Starts in ${minutes} min`;
  const days = daysFromNow(event.startsAt, now);
  // Hours round to the nearest: 90 minutes left are 1.5 hours and read as 2. At least 59 minutes
  // are left here, so this can't come to 0.
  if (days < 1) return `In ${plural(Math.round(left / HOUR), 'hour')}`;
  return days === 1 ? 'Tomorrow' : `In ${days} days`;
}

type Time = string | number;

export type EventDateTile = { weekday: string; day: string; month: string };

/** The date as a calendar leaf shows it, in a time zone or the device's own. */
export function eventDateTile(at: Time, timeZone?: string): EventDateTile {
  // wallClock shifts the instant so that its UTC fields show the zone's clock, hence the getUTC
  // calls below; the local getters would shift it a second time.
  const date = new Date(wallClock(new Date(at).getTime(), timeZone));
  return {
    weekday: (WEEKDAYS[date.getUTCDay()] ?? '').slice(0, 3).toUpperCase(),
    day: String(date.getUTCDate()),
    month: (MONTHS[date.getUTCMonth()] ?? '').toUpperCase(),
  };
}

/** "7:30 PM Eastern" */
export const eventTimeLabel = (at: Time, timeZone?: string) =>
  `${twelveHourClock(minutesNowIn(timeZone, new Date(at).getTime()))} ${zoneName(at, timeZone)}`.trim();

const zoneNamers = new Map<string, () => Intl.DateTimeFormat>();

function zoneNamer(timeZoneName: 'long' | 'short', timeZone?: string) {
  // Without a zone the key ends in "undefined", which gives the device's own zone an entry of its
  // own.
  const key = `${timeZoneName} ${timeZone}`;
  const namer = zoneNamers.get(key) ?? keptFormat('en-US', { timeZone, timeZoneName });
  zoneNamers.set(key, namer);
  return namer();
}

/** "Pacific" all year round, and the short name of zones that have no such word. */
export function zoneName(at: Time, timeZone?: string) {
  const named = (length: 'long' | 'short') =>
    zoneNamer(length, timeZone)
      .formatToParts(new Date(at))
      .find(({ type }) => type === 'timeZoneName')?.value ?? '';
  // "Pacific Standard Time" and "Pacific Daylight Time" both shorten to "Pacific". The short name
  // is looked up only when the long one doesn't match.
  return /^(?:Eastern|Central|Mountain|Pacific|Alaska|Hawaii)/.exec(named('long'))?.[0] ?? named('short');
}

type Announced = { title: string; startsAt: string; timeZone?: string | null; voiceName?: string | null };

/** The event in one line, for clients that can't show its card. */
export function eventFallbackText({ title, startsAt, timeZone, voiceName }: Announced) {
  const zone = timeZone ?? 'UTC';
  const start = new Date(startsAt);
  // toLocaleString throws a RangeError for a zone it doesn't know, so such a zone gets the plain
  // UTC string instead.
  const when = isTimeZone(zone)
    ? start.toLocaleString('en-US', {
        timeZone: zone,
        weekday: 'short',
        month: 'short',
        day: 'numeric',
        hour: 'numeric',
        minute: '2-digit',
        timeZoneName: 'short',
      })
    : start.toUTCString();
  return `📅 ${title} · ${when}${voiceName ? ` · in ${voiceName}` : ''}`;
}
