import { type EventLine, type EventLineOf, listNames, milestoneText } from './eventLines';
import { canBeSeen, compareTimes, initialsOf, plural, wordsOf } from './text';
import { isSameDay } from './times';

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

/** Without a width of their own. The joiners stay: 👨‍👩‍👧 is held together by them, and Persian is written with them. */
const MARKS = /[\p{Cc}\u00ad\u061c\u180e\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/gu;

/** A typed name as the group gets it. Null where there is nothing to see: it's then called after its members. */
export function cleanGroupName(text: string) {
  const name = text.replace(MARKS, '').trim();
  return canBeSeen(name) ? name : null;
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

/** What an avatar without a photo shows: the first letters of the first and the last word. */
export function initials(name: string) {
  const words = wordsOf(name);
  return initialsOf([...words.slice(0, 1), ...words.slice(1).slice(-1)]);
}

/** In small letters, each in its place: "İ" alone would become two characters. */
export const smallLetters = (text: string) => text.replaceAll('İ', 'i').toLowerCase();

type Told = { senderId: string; deleted?: boolean; event?: { type: string; status?: string | null } | null };

/** Whether a message counts as unread until I've seen it: of what merely happened, a missed call does. */
export const isNews = ({ senderId, deleted, event }: Told, myId: string) =>
  senderId !== myId && !deleted && (!event || (event.type === 'call' && event.status === 'missed'));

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
