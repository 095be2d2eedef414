/*
 * Ranks what a search finds, on two scales that run in opposite directions. findChats merges chat
 * partners and friends into one entry per person, adds the groups, scores them with nameScore,
 * where lower is better and MISS drops out, and keeps the best twenty. matchScore stands apart
 * from it: it rates a single name with optional keywords, where higher is better and 0 is no
 * match.
 */
import { chatTitle } from './chats';
import { compareNames, compareTimes, wordsOf } from './text';

const FOUND_MAX = 20;

type SearchedPerson = { id: string; displayName: string; username: string };

type SearchedChat = {
  kind: 'dm' | 'group';
  partner?: SearchedPerson | null;
  name: string | null;
  members: readonly SearchedPerson[];
  activityAt: string;
};

export type ChatMatch<C extends SearchedChat = SearchedChat, P extends SearchedPerson = SearchedPerson> =
  | { kind: 'person'; user: P | NonNullable<C['partner']>; conversation: C | null; isFriend: boolean }
  | { kind: 'group'; conversation: C };

/** The people and groups that a search of the chats tab hits, best first. */
export function findChats<C extends SearchedChat, P extends SearchedPerson>(
  search: string,
  chats: readonly C[],
  friends: readonly P[],
): ChatMatch<C, P>[] {
  // A lone "@" leaves nothing to search for and finds nobody.
  const wanted = search.trim().toLowerCase().replace(/^@/, '');
  if (!wanted) return [];

  type Match = ChatMatch<C, P>;
  // Keyed by user id, so a friend who also has a chat comes up once.
  const people = new Map<string, Extract<Match, { kind: 'person' }>>();
  const groups: Match[] = [];
  for (const conversation of chats) {
    // A direct chat without a partner is left out of the results.
    const user = conversation.partner as NonNullable<C['partner']> | null | undefined;
    if (conversation.kind === 'group') groups.push({ kind: 'group', conversation });
    else if (user) people.set(user.id, { kind: 'person', user, conversation, isFriend: false });
  }
  for (const user of friends) {
    const known = people.get(user.id);
    // The entry keeps the chat's copy of the person and gains only the flag.
    if (known) known.isFriend = true;
    else people.set(user.id, { kind: 'person', user, conversation: null, isFriend: true });
  }

  const found = [...people.values(), ...groups]
    .map((match) => ({
      match,
      score:
        match.kind === 'person' ? personScore(match.user, wanted) : groupScore(match.conversation, wanted),
      activityAt: match.conversation?.activityAt ?? '',
      name: match.kind === 'person' ? match.user.displayName : chatTitle(match.conversation),
    }))
    .filter(({ score }) => score < MISS);
  return best(
    found,
    FOUND_MAX,
    (a, b) => a.score - b.score || compareTimes(b.activityAt, a.activityAt) || compareNames(a.name, b.name),
  ).map(({ match }) => match);
}

/** The first of a sorted list, without sorting the rest: a phone takes long to compare a thousand names. */
function best<T>(items: readonly T[], count: number, compare: (a: T, b: T) => number): T[] {
  const first: T[] = [];
  for (const item of items) {
    const last = first[count - 1];
    // An item that only ties with the last one is dropped, so earlier items win ties.
    if (last && compare(item, last) >= 0) continue;
    // Goes in front of the first worse item, and so behind its equals. With a count of 2, the
    // items 5, 3, 4 give [5], then [3, 5], then [3, 4].
    const at = first.findIndex((other) => compare(item, other) < 0);
    first.splice(at < 0 ? first.length : at, 0, item);
    first.length = Math.min(first.length, count);
  }
  return first;
}

const MISS = Number.POSITIVE_INFINITY;

/** The lower, the better. */
function nameScore(name: string, username: string, wanted: string) {
  const texts = [name.toLowerCase(), username.toLowerCase()];
  if (texts.some((text) => text.startsWith(wanted))) return 0;
  // Only the display name is split into words; a username counts by its start or as a whole.
  if (texts[0]?.split(/[\s,]+/).some((word) => word.startsWith(wanted))) return 1;
  return texts.some((text) => text.includes(wanted)) ? 2 : MISS;
}

const personScore = (person: SearchedPerson, wanted: string) =>
  nameScore(person.displayName, person.username, wanted);

function groupScore(group: SearchedChat, wanted: string) {
  const score = nameScore(chatTitle(group), '', wanted);
  // A named group is judged by its title alone.
  if (score < MISS || group.name) return score;
  // The added 1 ranks a hit on a member below the same hit on a title. MISS + 1 is still infinite,
  // so a group without a matching member, or with none, drops out.
  return Math.min(MISS, ...group.members.map((member) => personScore(member, wanted) + 1));
}

/** Lower case without accents. */
const fold = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();

/**
 * Only a to z and digits make words, so a Cyrillic name can match just by its start or somewhere
 * inside.
 */
const latinWords = (folded: string) => folded.match(/[a-z0-9]+/g) ?? [];

/** From 0, no match, to 100, the whole name. */
export function matchScore(search: string, name: string, keywords = '') {
  const wanted = fold(search).trim();
  const folded = fold(name);
  const words = latinWords(folded);
  const startsAWord = (start: string) => words.some((word) => word.startsWith(start));
  const parts = wordsOf(wanted);

  if (!wanted) return 1;
  // Every letter left over costs a point: "star" in "Starlight" leaves five and gives 95. The
  // floor of 60 keeps long names above weaker kinds of match.
  if (folded.startsWith(wanted)) return Math.max(60, 100 - (folded.length - wanted.length));
  if (startsAWord(wanted)) return 70;
  if (parts.length > 1 && parts.every(startsAWord)) return 60;
  const letters = words.map((word) => word[0]).join('');
  // Initials count from the first word on: "th" finds "Tea house".
  if (wanted.length > 1 && parts.length === 1 && letters.startsWith(wanted)) return 55;
  if (latinWords(fold(keywords)).some((word) => word.startsWith(wanted))) return 40;
  // A single letter inside a word is too common to count.
  return wanted.length > 1 && folded.includes(wanted) ? 30 : 0;
}
