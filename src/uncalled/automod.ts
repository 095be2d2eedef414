import { foldSpace, plural, wordsOf } from '@/rules';

export const BLOCKED_WORD_MAX = 40;
export const BLOCKED_WORDS_MAX = 100;

/** So many links within so many seconds are a flood. */
export const LINK_SPAM_LINKS = 3;
export const LINK_SPAM_SECONDS = 10;

/** The same link in so many nebulas within so many minutes is spam. */
export const LINK_REPEAT_NEBULAS = 3;
export const LINK_REPEAT_MINUTES = 10;

/** In minutes. */
export const NEW_MEMBER_WAIT_CHOICES = [5, 10, 30, 60];

export const SLOW_MODE_CHOICES = [
  { seconds: 0, name: 'Off' },
  { seconds: 5, name: '5 s' },
  { seconds: 30, name: '30 s' },
  { seconds: 120, name: '2 min' },
];

/** What the moderation log calls the deeds of AutoMod. */
export const AUTOMOD_ACTIONS = ['automod_hidden', 'automod_links', 'automod_wait'] as const;

export type AutomodSettings = {
  wordsOn: boolean;
  words: string[];
  linkGuardOn: boolean;
  slowModeOn: boolean;
  slowMode: Record<string, unknown>;
  /** 0 lets new members post at once. */
  newMemberWaitMinutes: number;
};

export const DEFAULT_AUTOMOD: AutomodSettings = {
  wordsOn: false,
  words: [],
  linkGuardOn: false,
  slowModeOn: false,
  slowMode: {},
  newMemberWaitMinutes: 0,
};

export const isSlowModeChoice = (value: unknown) =>
  SLOW_MODE_CHOICES.some(({ seconds }) => seconds === value);

/** A blocked word or phrase as it's kept, or null where it can't be one. A "*" in it stands for any letters. */
export function cleanBlockedWord(typed: string) {
  const word = foldSpace(typed.normalize('NFKC')).toLowerCase();
  const letters = word.match(/[\p{L}\p{N}]/gu) ?? [];
  return letters.length >= 2 && word.length <= BLOCKED_WORD_MAX ? word : null;
}

const LOOKS_LIKE: Record<string, string> = {
  0: 'o',
  1: 'i',
  3: 'e',
  4: 'a',
  5: 's',
  7: 't',
  8: 'b',
  9: 'g',
  '@': 'a',
  $: 's',
  '!': 'i',
  '|': 'i',
  '€': 'e',
  '£': 'l',
};

/** Plain small letters, without accents and disguises. */
const undisguise = (text: string) =>
  text
    .normalize('NFKD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[01345789@$€£]|[!|](?=[\p{L}\p{N}])/gu, (char) => LOOKS_LIKE[char] ?? char);

const spaceOut = (text: string) => text.replace(/[^\p{L}\p{N}]+/gu, ' ').trim();

/** Joins what only punctuation keeps apart. */
const squash = (text: string) =>
  spaceOut(text.replace(/(?<=[\p{L}\p{N}])[^\p{L}\p{N}\s]+(?=[\p{L}\p{N}])/gu, ''));

export type FilteredText = { spaced: string; squashed: string };

/** The two forms of a message in which blocked words are looked for. */
export function filterText(message: string): FilteredText {
  const text = undisguise(message);
  return { spaced: spaceOut(text), squashed: squash(text) };
}

/** The first of the blocked words that a message holds, as it's kept. */
export function blockedWordIn(message: string, blockedWords: readonly string[]) {
  if (!blockedWords.length) return null;
  const { spaced, squashed } = filterText(message);
  const forms = [wordsOf(spaced), wordsOf(squashed)];
  return (
    blockedWords.find((blocked) => {
      const phrase = phraseOf(blocked);
      return phrase.length > 0 && forms.some((words) => hasPhrase(words, phrase));
    }) ?? null
  );
}

/** The words of a blocked phrase, each as the pieces between its wildcards. */
const phraseOf = (blocked: string) =>
  blocked
    .split(' ')
    .map((word) => word.split('*').map((piece) => squash(undisguise(piece)).replaceAll(' ', '')))
    .filter((pieces) => pieces.some(Boolean));

const hasPhrase = (words: readonly string[], phrase: readonly string[][]) =>
  words.some((_, at) => phrase.every((pieces, i) => matchesPieces(words[at + i], pieces)));

/** Done by hand, since a pattern with many wildcards could keep a device busy for minutes. */
function matchesPieces(word: string | undefined, pieces: readonly string[]) {
  const [first = '', ...others] = pieces;
  const last = others.pop();
  if (last === undefined || !word?.startsWith(first)) return word === first;
  let end = first.length;
  for (const piece of others) {
    const at = word.indexOf(piece, end);
    if (at === -1) return false;
    end = at + piece.length;
  }
  return word.length - last.length >= end && word.endsWith(last);
}

/** The links in a message, so that the same address in another spelling compares equal. */
export const linksIn = (message: string) =>
  (message.match(/\b(?:https?:\/\/|www\.)[^\s<>"']+/gi) ?? []).map((link) =>
    link
      .replace(/^https?:\/\//i, '')
      .replace(/^www\./i, '')
      // Looking behind keeps a long run from being tried again from each of its characters.
      .replace(/(?<![.,!?)\]])[.,!?)\]]+$/, '')
      .replace(/\/$/, '')
      .replace(/^[^/]+/, (host) => host.toLowerCase()),
  );

export const slowModeLabel = (seconds: number) =>
  seconds >= 60 ? `${Math.round(seconds / 60)} min` : `${seconds} s`;

const atLeastOne = (left: number) => Math.max(Math.ceil(left), 1);

export const slowModeWait = (secondsLeft: number) =>
  `Slow mode is on here: you can post again in ${plural(atLeastOne(secondsLeft), 'second')}.`;

export const newMemberWait = (minutesLeft: number, waitMinutes: number) =>
  `New members can post after ${waitMinutes} minutes. You can post in ${plural(atLeastOne(minutesLeft), 'minute')}.`;
