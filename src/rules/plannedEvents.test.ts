/*
 * Checks an event's phase, its countdown wording, its date and time in a given zone, and its plain
 * text form. Phases are tested right at their limits, to the millisecond.
 */
import {
  eventDateTile,
  eventFallbackText,
  eventPhase,
  eventTimeLabel,
  eventWhenLabel,
  rsvpSummary,
  zoneName,
} from './plannedEvents';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
/**
 * A Monday evening in UTC, which is already Tuesday in Tokyo.
 */
const startsAt = '2026-01-05T19:30:00.000Z';
const START = Date.parse(startsAt);

/** Some formatters put a narrow space before AM and PM. */
const plain = (text: string) => text.replace(/\s/g, ' ');

// Without an end of its own, an event is live for three hours and over at exactly that point.
// Being cancelled outranks having ended.
test.each([
  ['long before', {}, -15 * MINUTE - 1, 'upcoming'],
  ['15 minutes before', {}, -15 * MINUTE, 'soon'],
  ['at its start', {}, 0, 'live'],
  ['just before three hours have passed', {}, 3 * HOUR - 1, 'live'],
  ['after three hours', {}, 3 * HOUR, 'ended'],
  ['at its own end', { endsAt: '2026-01-05T19:31:00Z' }, MINUTE, 'ended'],
  ['cancelled and over', { cancelledAt: startsAt }, 5 * HOUR, 'cancelled'],
  ['at a time that nobody can read', { startsAt: '?' }, 0, 'upcoming'],
])('an event %s', (_, about, after, phase) => {
  expect(eventPhase({ startsAt, ...about }, START + after)).toBe(phase);
});

// Minutes and hours round up: 59 and a half minutes read as "In 1 hour", and two and a half hours
// as "In 3 hours". Days go by the calendar, so 75 minutes past midnight's edge is "Tomorrow" and
// 25 hours can be "In 2 days".
test.each([
  ['2026-01-05T12:00', '2026-01-05T12:00:30', 'Starts in 1 min'],
  ['2026-01-05T12:00', '2026-01-05T12:59', 'Starts in 59 min'],
  ['2026-01-05T12:00', '2026-01-05T12:59:30', 'In 1 hour'],
  ['2026-01-05T12:00', '2026-01-05T14:30', 'In 3 hours'],
  ['2026-01-05T23:30', '2026-01-06T00:45', 'Tomorrow'],
  ['2026-01-05T23:30', '2026-01-07T00:30', 'In 2 days'],
  ['2026-01-05T12:00', '2026-01-05T11:00', 'Happening now'],
])('at %s, an event at %s', (now, start, label) => {
  expect(eventWhenLabel({ startsAt: new Date(start).toISOString() }, Date.parse(now))).toBe(label);
});

test('dates and times show in the zone asked for', () => {
  expect(eventDateTile(startsAt, 'UTC')).toEqual({ weekday: 'MON', day: '5', month: 'JAN' });
  expect(eventDateTile(START, 'Asia/Tokyo')).toEqual({ weekday: 'TUE', day: '6', month: 'JAN' });
  expect(eventTimeLabel(startsAt, 'America/New_York')).toBe('2:30 PM Eastern');
  // A July date, so daylight time must not change the name.
  expect(zoneName('2026-07-05T12:00:00Z', 'America/Los_Angeles')).toBe('Pacific');
  expect(zoneName(startsAt, 'Asia/Tokyo')).toBe('GMT+9');
  // An unknown zone throws here, while the plain text form below falls back to GMT.
  expect(() => eventTimeLabel(startsAt, 'Nowhere')).toThrow(RangeError);
});

// With no zone given the time is in UTC.
test.each([
  [{ timeZone: 'America/New_York', voiceName: 'Campfire' }, 'Mon, Jan 5, 2:30 PM EST · in Campfire'],
  [{ voiceName: '' }, 'Mon, Jan 5, 7:30 PM UTC'],
  [{ timeZone: '' }, 'Mon, 05 Jan 2026 19:30:00 GMT'],
  [{ timeZone: 'Nowhere' }, 'Mon, 05 Jan 2026 19:30:00 GMT'],
])('an event as text: %j', (about, when) => {
  expect(plain(eventFallbackText({ title: 'Game night', startsAt, ...about }))).toBe(
    `📅 Game night · ${when}`,
  );
});

test('maybes count only when there are some', () => {
  expect([rsvpSummary(3, 0), rsvpSummary(0, 2)]).toEqual(['3 going', '0 going · 2 maybe']);
});
