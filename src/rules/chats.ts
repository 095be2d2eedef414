import { type EventLine, type EventLineOf, listNames, milestoneText } from './eventLines';
import { compareTimes, plural, wordsOf } from './text';

type Named = { displayName: string; username: string };

type TitledChat = {
  kind: 'dm' | 'group';
  partner?: { displayName: string } | null;
  name: string | null;
  members: readonly Named[];
};

export function chatTitle(chat: TitledChat) {
  if (chat.kind === 'dm') return chat.partner?.displayName ?? '';
  if (chat.name) return chat.name;
  if (!chat.members.length) return 'Just you';
  return listNames(chat.members.map((member) => wordsOf(member.displayName)[0] ?? member.username));
}

export const memberCountLabel = (count: number) => plural(count, 'member');

export function eventText(line: EventLine, actorId: string, myId: string, nameOf: (id: string) => string) {
  const actor = actorId === myId ? 'You' : nameOf(actorId);
  const person = (id: string) => (id === myId ? 'you' : nameOf(id));
  const people = (ids: readonly string[]) => listNames(ids.map(person), 4);
  switch (line.type) {
    case 'created':
      return line.name ? `${actor} started the group “${line.name}”` : `${actor} started the group`;
    case 'renamed':
      return line.name ? `${actor} named the group “${line.name}”` : `${actor} removed the group name`;
    case 'added':
      return `${actor} added ${people(line.userIds)}`;
    case 'removed':
      return `${actor} removed ${person(line.userId)}`;
    case 'left':
      return `${actor} left the group`;
    case 'call':
      return callLine(line, actorId, myId, nameOf) ?? '';
    case 'photo':
      return line.removed ? `${actor} removed the group photo` : `${actor} changed the group photo`;
    case 'watch':
      return `${actor} started watching “${line.title ?? ''}” together`;
    case 'callAdd':
      return `${actor} added ${people(line.userIds)} to the call${line.movedTo ? '. It carries on in a new group.' : ''}`;
    case 'cxJoined':
      return actorId === myId
        ? `You joined ${line.name ?? ''}`
        : `${actor} joined ${line.name ?? ''}. Say hi!`;
    case 'cxMilestone':
      return milestoneText(line);
    default:
      return '';
  }
}

export function callLine(
  call: Omit<EventLineOf<'call'>, 'type'>,
  actorId: string,
  myId: string,
  nameOf: (id: string) => string,
) {
  const mine = actorId === myId;
  const caller = mine ? 'You' : nameOf(actorId);
  const kind = call.video ? 'video call' : 'voice call';
  switch (call.status) {
    case 'ringing':
    case 'ongoing':
      return `${caller} started a ${kind}`;
    case 'ended': {
      const title = call.video ? 'Video call' : 'Voice call';
      return typeof call.durationSec === 'number' ? `${title} · ${roughDuration(call.durationSec)}` : title;
    }
    case 'missed':
      return mine ? `Your ${kind} wasn't answered` : `You missed a ${kind} from ${caller}`;
    case 'declined':
      return mine ? `Your ${kind} wasn't answered` : `You declined a ${kind} from ${caller}`;
    default:
      return null;
  }
}

export function roughDuration(seconds: number) {
  if (seconds < 60) return `${Math.max(1, seconds)} sec`;
  const minutes = Math.round(seconds / 60);
  if (minutes < 60) return `${minutes} min`;
  const hours = `${Math.floor(minutes / 60)} hr`;
  return minutes % 60 ? `${hours} ${minutes % 60} min` : hours;
}

export function typingText(names: readonly string[]) {
  if (!names.length) return '';
  if (names.length > 3) return 'Several people are typing…';
  return `${listNames(names)} ${names.length === 1 ? 'is' : 'are'} typing…`;
}

type PlacedChat = {
  kind: 'dm' | 'group';
  groupPosition?: number | null;
  joinedAt?: string | null;
  activityAt: string;
};

/** Groups that were never placed by hand come first, the newest on top. */
export function sortGroups<C extends PlacedChat>(chats: readonly C[]) {
  const placeOf = (chat: C) => (chat.kind === 'group' ? (chat.groupPosition ?? null) : null);
  const sinceOf = (chat: C) => chat.joinedAt ?? chat.activityAt;
  return [...chats].sort((a, b) => {
    const placeA = placeOf(a);
    const placeB = placeOf(b);
    if (placeA === null) return placeB === null ? compareTimes(sinceOf(b), sinceOf(a)) : -1;
    return placeB === null ? 1 : placeA - placeB;
  });
}

export function groupMatches(chat: TitledChat, search: string) {
  const wanted = search.trim().toLowerCase();
  const texts = [chatTitle(chat), ...chat.members.flatMap((member) => [member.displayName, member.username])];
  return texts.some((text) => text.toLowerCase().includes(wanted));
}

/** What an avatar without a photo shows. */
export function initials(name: string) {
  const words = wordsOf(name);
  const ends = words.length > 1 ? [words[0], words[words.length - 1]] : words;
  return (
    ends
      .map((word = '') => [...word][0])
      .join('')
      .toUpperCase() || '?'
  );
}

/** Cuts a name around the place where a search hits the start of one of its words. */
export function splitMatch(text: string, search: string) {
  const wanted = search.trim().toLowerCase();
  if (!wanted) return null;
  const lower = text.toLowerCase();
  const start = lower.startsWith(wanted) ? 0 : lower.indexOf(` ${wanted}`) + 1;
  if (!start && !lower.startsWith(wanted)) return null;
  const end = start + wanted.length;
  return { before: text.slice(0, start), match: text.slice(start, end), after: text.slice(end) };
}

type Time = string | number;

/**
 * Writes times in the device's language. Making a formatter takes much longer than using it, so it is kept, until the
 * device is in another time zone.
 */
function formatter(options: Intl.DateTimeFormatOptions) {
  let offset: number | undefined;
  let format: Intl.DateTimeFormat;
  return (time: Time) => {
    const date = new Date(time);
    if (Number.isNaN(date.getTime())) return String(date);
    const now = new Date().getTimezoneOffset();
    if (now !== offset) format = new Intl.DateTimeFormat(undefined, options);
    offset = now;
    return format.format(date);
  };
}

export const shortDate = formatter({ month: 'short', day: 'numeric', year: 'numeric' });

export const clockTime = formatter({ hour: 'numeric', minute: '2-digit' });

const longDay = formatter({ weekday: 'long', month: 'long', day: 'numeric' });
const longDayOfYear = formatter({ weekday: 'long', month: 'long', day: 'numeric', year: 'numeric' });

/** Calendar days from now's day to the time's, on this device: -1 is yesterday. */
export function daysFromNow(time: Time, now: Time = Date.now()) {
  const midnight = (at: Time) => new Date(at).setHours(0, 0, 0, 0);
  // Rounded, since a day can have 23 or 25 hours.
  return Math.round((midnight(time) - midnight(now)) / 86_400_000);
}

export function isSameDay(a: Time, b: Time) {
  const one = new Date(a);
  const other = new Date(b);
  return (
    one.getDate() === other.getDate() &&
    one.getMonth() === other.getMonth() &&
    one.getFullYear() === other.getFullYear()
  );
}

export function dayLabel(time: Time, now: Time = Date.now()) {
  const days = daysFromNow(time, now);
  if (days === 0) return 'Today';
  if (days === -1) return 'Yesterday';
  const thisYear = new Date(time).getFullYear() === new Date(now).getFullYear();
  return thisYear ? longDay(time) : longDayOfYear(time);
}

const RUN_GAP_MS = 5 * 60_000;

type Sent = { senderId: string; createdAt: string };

/** Whether a message joins the one before it, under the same name and photo. */
export function continuesGroup(previous: Sent | null | undefined, message: Sent) {
  return (
    previous?.senderId === message.senderId &&
    Date.parse(message.createdAt) - Date.parse(previous.createdAt) < RUN_GAP_MS &&
    isSameDay(previous.createdAt, message.createdAt)
  );
}
