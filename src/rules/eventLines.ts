import { cutText, isObject } from './text';

export type CallStatus = 'ringing' | 'ongoing' | 'ended' | 'missed' | 'declined';

/** Something that happened in a chat. Its actor is the sender of the message that carries it. */
export type EventLine =
  | { type: 'created'; name?: string | null }
  | { type: 'renamed'; name?: string | null }
  | { type: 'added'; userIds: string[] }
  | { type: 'removed'; userId: string }
  | { type: 'left' }
  | { type: 'call'; video: boolean; status: CallStatus; durationSec: number | null }
  | { type: 'photo'; removed: boolean }
  | { type: 'watch'; title?: string | null }
  | { type: 'callAdd'; userIds: string[]; names?: string[] | null; movedTo?: string | null }
  | { type: 'cxJoined'; name?: string | null }
  | { type: 'cxMilestone'; name?: string; years?: number | null; members?: number | null };

export type EventLineOf<T extends EventLine['type']> = Extract<EventLine, { type: T }>;

/** The event types that clients know since the version in each name. */
export const EVENTS_IN_020: ReadonlySet<string> = new Set([
  'created',
  'renamed',
  'added',
  'removed',
  'left',
  'call',
]);
export const EVENTS_IN_040: ReadonlySet<string> = new Set([...EVENTS_IN_020, 'photo']);
export const EVENTS_IN_051: ReadonlySet<string> = new Set([...EVENTS_IN_040, 'watch']);
export const EVENTS_IN_074: ReadonlySet<string> = new Set([...EVENTS_IN_051, 'callAdd']);

const LATER_FIELDS = ['eventLine', 'eventLine2', 'eventLine3', 'eventLine4'] as const;
const DEEPEST_LEVEL = 8;

/**
 * Older clients can't show the newer event types, so those travel in fields of their own beside a
 * plain text. This puts them back into `event`, in place, throughout a reply or payload.
 */
export function upgradeEvents<T>(value: T, depth = 0): T {
  if (depth > DEEPEST_LEVEL || !isObject(value)) return value;
  if (!Array.isArray(value)) takeLaterEvent(value);
  for (const part of Object.values(value)) upgradeEvents(part, depth + 1);
  return value;
}

function takeLaterEvent(record: Record<string, unknown>) {
  for (const field of LATER_FIELDS) {
    const line = record[field];
    if (record.event === null && isObject(line) && typeof line.type === 'string') {
      record.event = line;
      record.body = '';
    }
    delete record[field];
  }
}

/** The field in which a message carries its event. */
export function eventField(line: { type: string } | null | undefined) {
  if (!line || EVENTS_IN_020.has(line.type)) return 'event';
  if (EVENTS_IN_040.has(line.type)) return 'eventLine';
  if (EVENTS_IN_051.has(line.type)) return 'eventLine2';
  if (EVENTS_IN_074.has(line.type)) return 'eventLine3';
  return 'eventLine4';
}

/** What clients that don't know the event show in its place; null where all of them know it. */
export function legacyEventBody(line: EventLine | null | undefined) {
  if (!line || EVENTS_IN_020.has(line.type)) return null;
  switch (line.type) {
    case 'photo':
      return line.removed ? 'removed the group photo' : 'changed the group photo';
    case 'watch':
      return `started watching “${cutText(line.title ?? '', 80)}” together in the call`;
    case 'callAdd': {
      const names = listNames(line.names?.length ? line.names : ['someone'], 4);
      return `added ${names} to the call${line.movedTo ? '. It carries on in a new group with everyone.' : ''}`;
    }
    case 'cxJoined':
      return `joined ${cutText(line.name ?? '', 60)} 👋`;
    case 'cxMilestone':
      return milestoneText(line);
    default:
      return '';
  }
}

/** "Ana, Ben and 3 others" */
export function listNames(names: readonly string[], max = 3) {
  if (names.length < 2) return names[0] ?? '';
  const spelledOut = names.length > max ? max - 1 : names.length - 1;
  const rest = names.length > max ? `${names.length - spelledOut} others` : names[spelledOut];
  return `${names.slice(0, spelledOut).join(', ')} and ${rest}`;
}

export function milestoneText(line: Omit<EventLineOf<'cxMilestone'>, 'type'>) {
  const name = cutText(line.name ?? '', 60);
  return line.years
    ? `🎂 ${name} turns ${line.years} today!`
    : `🎉 ${name} just reached ${line.members ?? 0} members!`;
}
