/** The first `max` UTF-16 units; half a surrogate pair at the end is left out. */
export const cutText = (text: string, max: number) => text.slice(0, max).replace(/[\uD800-\uDBFF]$/, '');

/** Every run of white space as one space, none at the ends. */
export const foldSpace = (text: string) => text.replace(/\s+/g, ' ').trim();

/** They have a width, or count as letters, and yet show nothing. */
const BLANKS = /[\u115f\u1160\u2800\u3164\uffa0]/g;

/** Whether there is anything to see in a text, as opposed to white space and characters without a shape. */
export const canBeSeen = (text: string) => /[\p{L}\p{N}\p{P}\p{S}]/u.test(text.replace(BLANKS, ''));

/** The words of a text, split at white space; none for a blank text. */
export const wordsOf = (text: string) => text.trim().split(/\s+/).filter(Boolean);

/** The first letter of each word, in capitals; "?" without any word. */
export const initialsOf = (words: readonly string[]) =>
  words
    .map((word) => [...word][0])
    .join('')
    .toUpperCase() || '?';

export const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

export const isOneOf = <T extends string>(list: readonly T[], value: unknown): value is T =>
  (list as readonly unknown[]).includes(value);

/** The same text always gives the same number, on every client. */
export function textNumber(text: string) {
  let number = 0;
  for (const character of text) number = (Math.imul(number, 31) + (character.codePointAt(0) ?? 0)) >>> 0;
  return number;
}

/** "1 member", "3 members" */
export const plural = (count: number, noun: string) => `${count} ${noun}${count === 1 ? '' : 's'}`;

/** "7", "99+" */
export const shortCount = (count: number, most = 99) => (count > most ? `${most}+` : `${count}`);

/** A text as part of a pattern that takes it literally. */
export const escapeRe = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

/** For ISO times, which sort as texts. */
export const compareTimes = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

/** Names in the order of the device's language; far quicker than localeCompare on a phone. */
export const compareNames = new Intl.Collator().compare;

/** What a sticky pattern takes from a text at one place, or "". */
export function matchAt(pattern: RegExp, text: string, at: number) {
  pattern.lastIndex = at;
  return pattern.exec(text)?.[0] ?? '';
}

/** Whether a text runs from right to left, as Hebrew and Arabic do: its first letter says so. */
export const isRightToLeft = (text: string) => /^\P{L}*[\u0590-\u08FF\uFB1D-\uFDFF\uFE70-\uFEFF]/u.test(text);

/**
 * A text without the marks that turn its letters around. With one, an "exe" can look like a "png", and a link like one to
 * another site.
 */
export const unturned = (text: string) => text.replace(/[\u202A-\u202E\u2066-\u2069]/g, '');

/** Shows an address as it is, whatever marks stand before it. */
export const leftToRight = (address: string) => `\u2066${address}\u2069`;

/** Keeps a name apart from the sentence around it where it reads right to left: else all of that would. */
export const inSentence = (name: string) => (isRightToLeft(name) ? `\u200e${name}\u200e` : name);
