/*
 * Words a person's presence for lists and chat headers, and works out how long ago something was.
 * presenceLine gives one short text, with the game before the status text, while presenceHeader
 * joins the status with either of them and hands offline people back to presenceLine. Times pass
 * through timeAgo to relativeTime, which keeps one formatter for the whole module. The current
 * time is an argument throughout, so callers decide when a text is refreshed.
 */
import { plural } from './text';
import { monthDay } from './times';

type PresenceStatus = 'online' | 'away' | 'dnd' | 'offline' | 'invisible';

type Activity = { name: string; since: string };

type Presence = {
  status: PresenceStatus;
  statusText: string | null;
  lastSeenAt: string | null;
  activity?: Activity | null;
  mobile?: boolean;
};

type Given = Presence | null | undefined;

export const STATUS_LABEL: Record<PresenceStatus, string> = {
  online: 'Online',
  away: 'Away',
  dnd: 'Do not disturb',
  offline: 'Offline',
  invisible: 'Invisible',
};

/**
 * Others see an invisible person's dot as offline.
 */
export const dotFor = (status: PresenceStatus) => (status === 'invisible' ? 'offline' : status);

export const onMobile = (presence: Given) => presence?.mobile === true && presence.status !== 'offline';

export const playing = (presence: Given) =>
  presence && presence.status !== 'offline' ? (presence.activity ?? null) : null;

export function playedFor(activity: Activity, now: number) {
  const minutes = Math.floor((now - Date.parse(activity.since)) / 60_000);
  // Written as a negation so that NaN, from a start that can't be parsed, lands here too, along
  // with starts in the future.
  if (!(minutes >= 1)) return 'just started';
  if (minutes < 60) return `${minutes}m`;
  const hours = `${Math.floor(minutes / 60)}h`;
  return minutes % 60 ? `${hours} ${minutes % 60}m` : hours;
}

export const activityLine = (activity: Activity, now: number) =>
  `Playing ${activity.name} · ${playedFor(activity, now)}`;

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

export function timeAgo(time: string, now: number) {
  // Negative for the past, positive for the future; the sign carries through to the wording.
  const seconds = Math.round((Date.parse(time) - now) / 1000);
  const distance = Math.abs(seconds);
  if (distance < MINUTE) return 'just now';
  // Math.round takes halves upwards, so 90 seconds ago is -1.5 and gives 1 minute, while 90
  // seconds ahead gives 2. 3599 seconds still count as minutes and read as 60.
  if (distance < HOUR) return relativeTime(Math.round(seconds / MINUTE), 'minute');
  if (distance < DAY) return relativeTime(Math.round(seconds / HOUR), 'hour');
  if (distance < 7 * DAY) return relativeTime(Math.round(seconds / DAY), 'day');
  return `on ${monthDay(time)}`;
}

/** Kept, since making it takes a hundred times as long as using it, and a list asks for every friend. */
let formatter: Intl.RelativeTimeFormat | undefined;

function relativeTime(count: number, unit: 'minute' | 'hour' | 'day') {
  // The phone's engine can lack this formatter.
  if (Intl.RelativeTimeFormat) {
    // The "auto" option gives "yesterday" rather than "1 day ago"; the branches below copy that in
    // English.
    formatter ??= new Intl.RelativeTimeFormat(undefined, { numeric: 'auto' });
    return formatter.format(count, unit);
  }
  if (unit === 'day' && count === -1) return 'yesterday';
  if (unit === 'day' && count === 1) return 'tomorrow';
  const length = plural(Math.abs(count), unit);
  return count < 0 ? `${length} ago` : `in ${length}`;
}

/** What stands under a person's name. */
export function presenceLine(presence: Given, now: number) {
  if (!presence) return '';
  if (presence.status === 'offline')
    return presence.lastSeenAt ? `Last seen ${timeAgo(presence.lastSeenAt, now)}` : STATUS_LABEL.offline;
  if (presence.activity) return `Playing ${presence.activity.name}`;
  if (presence.statusText) return presence.statusText;
  // Only online gets the mobile wording here; away on a phone stays "Away", and the header adds
  // "on mobile".
  if (presence.status === 'online') return mobileLabel(presence) ?? STATUS_LABEL.online;
  return STATUS_LABEL[presence.status];
}

/** The longer line at the top of a chat. */
export function presenceHeader(presence: Given, now: number) {
  if (!presence || presence.status === 'offline') return presenceLine(presence, now);
  const base = mobileLabel(presence) ?? STATUS_LABEL[presence.status];
  const detail = presence.activity ? activityLine(presence.activity, now) : presence.statusText;
  return detail ? `${base} · ${detail}` : base;
}

export function mobileLabel(presence: Given) {
  if (!presence || !onMobile(presence)) return null;
  return presence.status === 'online' ? 'Active on mobile' : `${STATUS_LABEL[presence.status]} · on mobile`;
}

/** The server's last-seen time can be older than what the person wrote since. */
export function seenSince<P extends Given>(
  presence: P,
  messages: readonly { senderId: string; createdAt: string }[] | null | undefined,
  userId: string | null | undefined,
): P {
  // Only an offline person with a known last-seen time can be moved forward. Every case without a
  // change returns the object it was given, so a comparison by reference still holds.
  if (presence?.status !== 'offline' || !presence.lastSeenAt || !messages || !userId) return presence;
  // Messages must run from oldest to newest: the search goes backwards through the last 200 and
  // stops at the person's first hit.
  const newest = messages.slice(-200).findLast((message) => message.senderId === userId);
  // Also true when either date can't be parsed, which leaves the presence as it was.
  if (!newest || !(Date.parse(newest.createdAt) > Date.parse(presence.lastSeenAt))) return presence;
  return { ...presence, lastSeenAt: newest.createdAt };
}
