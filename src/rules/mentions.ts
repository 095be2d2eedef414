/*
 * Finds "@" mentions in message text, offers completions while one is typed, and works out when a
 * chat is closed or muted. People and groups are read separately: usernames go through one shared
 * pattern, while groups are compared with the role names given, since those may hold spaces. Both
 * splitters return pieces that join up to the original text. The current time is always an
 * argument, so results depend only on what is passed in.
 */
import { compareNames, wordsOf } from './text';
import { clockTime, isSameDay, shortWeekday } from './times';

export const MENTION_PATTERN = /(?<![A-Za-z0-9_@.])@([A-Za-z0-9](?:[A-Za-z0-9._]*[A-Za-z0-9])?)/;
/**
 * matchAll throws on a pattern without the "g" flag. The exported pattern stays without it, so its
 * test and exec carry no position over from one call to the next.
 */
const EVERY_MENTION = new RegExp(MENTION_PATTERN, 'g');

const MENTIONED_NAMES_MAX = 50;
const MENTIONED_ROLES_MAX = 20;

export function mentionedNames(text: string) {
  const names = Array.from(text.matchAll(EVERY_MENTION), ([mention]) => mention.slice(1).toLowerCase());
  return [...new Set(names)].slice(0, MENTIONED_NAMES_MAX);
}

type Named = { username: string; displayName: string };

/** Part of a message's text; `user` is null in plain text. */
export type MentionPiece<P = Named> = { text: string; user: P | null };

export function splitMentions<P extends { username: string }>(text: string, people: readonly P[]) {
  const plain: MentionPiece<P>[] = [{ text, user: null }];
  if (!people.length || !text.includes('@')) return plain;
  // Keys are in lower case to match any typed case; if two people share a key, the later one wins.
  const byName = new Map(people.map((person) => [person.username.toLowerCase(), person]));
  const pieces: MentionPiece<P>[] = [];
  let done = 0;
  for (const { 0: mention, index } of text.matchAll(EVERY_MENTION)) {
    const user = byName.get(mention.slice(1).toLowerCase());
    if (!user) continue;
    if (index > done) pieces.push({ text: text.slice(done, index), user: null });
    pieces.push({ text: mention, user });
    done = index + mention.length;
  }
  if (done < text.length) pieces.push({ text: text.slice(done), user: null });
  return pieces.length ? pieces : plain;
}

type Mentioning = {
  mentions: readonly string[];
  mentionEveryone?: boolean | null;
  mentionRoles?: readonly string[] | null;
};

/** Mentions of everyone and of roles count only where role ids are given, be it an empty list. */
export function mentionsMe(message: Mentioning, myId: string, myRoleIds?: readonly string[] | null) {
  if (message.mentions.includes(myId)) return true;
  // Null means roles weren't asked about, so even a mention of everyone doesn't count; an empty
  // list passes this check.
  if (!myRoleIds) return false;
  return !!message.mentionEveryone || !!message.mentionRoles?.some((id) => myRoleIds.includes(id));
}

export type GroupMentionPiece =
  { kind: 'text' | 'everyone' | 'here'; text: string } | { kind: 'role'; text: string; roleId: string };

export function splitGroupMentions(text: string, roles: readonly { id: string; name: string }[]) {
  // Longer names go first so that "Tea time" isn't taken for "tea". Blank names are dropped, as an
  // empty one would match a bare "@". The filter makes a new array, so sorting leaves the caller's
  // roles in order.
  const longestFirst = text.includes('@')
    ? roles.filter((role) => role.name.trim()).sort((a, b) => b.name.length - a.name.length)
    : [];
  const pieces: GroupMentionPiece[] = [];
  let done = 0;
  let at = text.indexOf('@');
  while (at !== -1) {
    // At the start of the text charAt(-1) gives an empty string, which `^$` accepts. Otherwise a
    // space or "(" must come before the "@".
    const mention = /^$|[\s(]/.test(text.charAt(at - 1)) ? groupMentionAt(text, at, longestFirst) : null;
    if (mention) {
      if (at > done) pieces.push({ kind: 'text', text: text.slice(done, at) });
      pieces.push(mention);
      done = at + mention.text.length;
    }
    // Goes on after the mention just taken, or one character further if there was none, so the
    // loop always moves forward.
    at = text.indexOf('@', Math.max(done, at + 1));
  }
  // Even an empty text gives one piece.
  if (done < text.length || !pieces.length) pieces.push({ kind: 'text', text: text.slice(done) });
  return pieces;
}

function groupMentionAt(
  text: string,
  at: number,
  roles: readonly { id: string; name: string }[],
): GroupMentionPiece | null {
  const follows = (name: string) => {
    const end = at + 1 + name.length;
    return text.slice(at + 1, end).toLowerCase() === name.toLowerCase() && !/\w/.test(text.charAt(end));
  };
  const typed = (name: string) => text.slice(at, at + 1 + name.length);
  for (const kind of ['everyone', 'here'] as const) if (follows(kind)) return { kind, text: typed(kind) };
  const role = roles.find((candidate) => follows(candidate.name));
  return role ? { kind: 'role', text: typed(role.name), roleId: role.id } : null;
}

export function groupMentionsIn(text: string, roles: readonly { id: string; name: string }[]) {
  const pieces = splitGroupMentions(text, roles);
  const has = (kind: string) => pieces.some((piece) => piece.kind === kind);
  // With both in one text, the result is "everyone", wherever they stand.
  const everyone: 'everyone' | 'here' | null = has('everyone') ? 'everyone' : has('here') ? 'here' : null;
  const roleIds = new Set(pieces.flatMap((piece) => (piece.kind === 'role' ? [piece.roleId] : [])));
  return { everyone, roleIds: [...roleIds].slice(0, MENTIONED_ROLES_MAX) };
}

type MentionRole = { name: string; kind: string; mentionable: boolean };

export type GroupMentionSuggestion<R = MentionRole> =
  { kind: 'everyone' | 'here' } | { kind: 'role'; role: R };

export function groupMentionSuggestions<R extends MentionRole>(
  query: string,
  roles: readonly R[],
  mayMentionEveryone: boolean,
  max = 4,
) {
  const wanted = query.toLowerCase();
  const suggestions: GroupMentionSuggestion<R>[] = [];
  if (mayMentionEveryone)
    for (const kind of ['everyone', 'here'] as const) if (kind.startsWith(wanted)) suggestions.push({ kind });
  for (const role of roles) {
    if (role.kind === 'member' || role.kind === 'owner') continue;
    // Whoever may mention everyone is also offered roles that aren't mentionable.
    if (!mayMentionEveryone && !role.mentionable) continue;
    if (startsAWord(role.name, wanted)) suggestions.push({ kind: 'role', role });
  }
  // "everyone" and "here" were added first, so they take their places before any role.
  return suggestions.slice(0, max);
}

function startsAWord(name: string, wanted: string) {
  const lower = name.toLowerCase();
  // The whole name is tested too, so a query can match across words, not just at the start of one.
  return lower.startsWith(wanted) || wordsOf(lower).some((word) => word.startsWith(wanted));
}

/** The mention being typed at the caret; `start` is the place of its "@". */
export function mentionQuery(text: string, caret: number) {
  // Only the text before the caret is read, and the query must reach right up to it. Unlike in a
  // finished mention, a dot or underscore may come first or last, as the name is still being
  // typed.
  const query = /(?:^|[\s(])@([A-Za-z0-9._]{0,20})$/.exec(text.slice(0, caret))?.[1];
  return query === undefined ? null : { query, start: caret - query.length - 1 };
}

export function mentionSuggestions<P extends Named>(query: string, people: readonly P[], max = 6) {
  const wanted = query.toLowerCase();
  const rankOf = (person: P) => {
    // Without a query all rank the same, leaving the order to display names.
    if (!wanted) return 3;
    if (person.username.toLowerCase().startsWith(wanted)) return 0;
    if (person.displayName.toLowerCase().startsWith(wanted)) return 1;
    return startsAWord(person.displayName, wanted) ? 2 : null;
  };
  return people
    .flatMap((person) => {
      const rank = rankOf(person);
      return rank === null ? [] : [{ person, rank }];
    })
    .sort((a, b) => a.rank - b.rank || compareNames(a.person.displayName, b.person.displayName))
    .slice(0, max)
    .map(({ person }) => person);
}

type ClosableChat = { closedAt: string | null; lastMessage?: { createdAt: string } | null };

/** A closed chat stays closed until somebody writes. */
export function isClosed({ closedAt, lastMessage }: ClosableChat) {
  if (!closedAt) return false;
  return !lastMessage || Date.parse(lastMessage.createdAt) <= Date.parse(closedAt);
}

export const MUTE_CHOICES = [
  { duration: '1h', label: 'For 1 hour' },
  { duration: '8h', label: 'For 8 hours' },
  { duration: '24h', label: 'For 24 hours' },
  { duration: 'forever', label: 'Until I turn it back on' },
] as const;

export type MuteDuration = (typeof MUTE_CHOICES)[number]['duration'];

/**
 * A new timed choice in MUTE_CHOICES needs its hours here as well.
 */
const MUTE_HOURS = { '1h': 1, '8h': 8, '24h': 24 };

export function muteUntil(duration: MuteDuration, now: number) {
  // A far-off date stands for "forever", so isMuted needs no special case. It must stay later than
  // the limit in mutedLabel, which recognises it by that.
  if (duration === 'forever') return '2100-01-01T00:00:00.000Z';
  return new Date(now + MUTE_HOURS[duration] * 3_600_000).toISOString();
}

/**
 * An end that can't be parsed gives NaN, which compares as false, so it counts as not muted.
 */
export const isMuted = ({ mutedUntil }: { mutedUntil?: string | null }, now: number) =>
  !!mutedUntil && Date.parse(mutedUntil) > now;

export function mutedLabel(until: string, now: number) {
  if (Date.parse(until) > Date.parse('2090-01-01T00:00:00Z')) return 'Muted until you unmute it';
  return `Muted until ${isSameDay(until, now) ? '' : `${shortWeekday(until)} `}${clockTime(until)}`;
}
