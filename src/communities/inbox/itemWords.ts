/*
 * Turns an inbox item into the short texts that describe it: a title, an age, a place and a line
 * of words. Nothing is kept between calls, and the title and the age take `now` from the caller,
 * so they can be worked out for any moment.
 */
import type { InboxItem } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import { clockTime, dayLabel, daysFromNow, monthDay, shortWeekday, timeWriter } from '@/rules';

type Event = NonNullable<InboxItem['event']>;

const longWeekday = timeWriter({ weekday: 'long' });

export const personIn = ({ sender, request }: InboxItem) => request?.user ?? sender;

export function titleOf(item: InboxItem, now: number) {
  const { kind, key, event } = item;
  // An event settles the title before the kind is looked at.
  if (event) return eventTitle(event, key, now);
  const person = personIn(item);
  const name = person ? firstNameOf(person) : 'Somebody';
  if (kind === 'request') return `${name} wants to join`;
  return `${name} ${kind === 'reply' ? 'replied to' : 'mentioned'} you`;
}

function eventTitle({ title, startsAt }: Event, key: string, now: number) {
  if (key.endsWith(':live')) return `${title} is happening now`;
  if (key.endsWith(':soon')) return `${title} starts soon`;
  // Counts calendar days, not spans of 24 hours: seen from noon, 11 hours ahead is today and 13
  // hours ahead is tomorrow.
  const days = daysFromNow(startsAt, now);
  if (days <= 0) return `${title} is today`;
  if (days === 1) return `${title} is tomorrow`;
  // In a week or more, a weekday alone would be taken for the next one.
  return `${title} is on ${days < 7 ? longWeekday(startsAt) : dayLabel(startsAt, now)}`;
}

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/**
 * Units are cut off, not rounded: 5400 seconds are 1.5 hours and give "1h". A time ahead of `now`
 * makes the seconds negative and reads "now".
 */
export function ageOf(createdAt: string, now: number) {
  const seconds = (now - Date.parse(createdAt)) / 1000;
  if (seconds < MINUTE) return 'now';
  if (seconds < HOUR) return `${Math.floor(seconds / MINUTE)}m`;
  if (seconds < DAY) return `${Math.floor(seconds / HOUR)}h`;
  // Less than six days back is at most six dates ago, so the weekday shown is never today's own.
  return seconds < 6 * DAY ? shortWeekday(createdAt) : monthDay(createdAt);
}

export function placeOf({ kind, constellation, nebula, event }: InboxItem) {
  const where = kind === 'request' ? 'approval needed' : event ? event.where : nebula && `#${nebula.name}`;
  return where ? `${constellation.name} · ${where}` : constellation.name;
}

export function wordsOfItem({ text = '', repliedTo, request, event }: InboxItem) {
  if (request) return request.note ? `“${request.note}”` : 'No note.';
  if (event) return eventWords(event);
  return repliedTo ? `↪ “${repliedTo}” — ${text}` : text;
}

function eventWords({ startsAt, going, mine, started }: Event) {
  const answer = { going: ' You said Going.', maybe: ' You said Maybe.', no: '' };
  // The parts bring their own leading spaces, so they are joined with nothing between. Without an
  // answer of mine, the last two drop out.
  return [
    `${shortWeekday(startsAt)} ${clockTime(startsAt)} · ${going} going.`,
    mine && answer[mine],
    mine && !started && ' Reminder 15 min before.',
  ]
    .filter(Boolean)
    .join('');
}
