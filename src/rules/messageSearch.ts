import { escapeRe, isOneOf, wordsOf } from './text';

const HAS = ['image', 'link', 'file'] as const;
export type SearchHas = (typeof HAS)[number];

/** What found messages can be asked to have. */
export const SEARCH_HAS = HAS.map((id) => ({ id, name: id }));
export const isSearchHas = (value: unknown) => isOneOf(HAS, value);

const WORDS_MAX = 8;

/** The words that a search looks for. */
export function searchWords(query: string) {
  const words = wordsOf(query.toLowerCase()).filter((word) => word.length > 1);
  return [...new Set(words)].slice(0, WORDS_MAX);
}

export type HighlightPiece = { text: string; hit: boolean };

/** Cuts a text around the words that were looked for. */
export function highlightPieces(text: string, words: readonly string[]): HighlightPiece[] {
  if (!words.length) return [{ text, hit: false }];
  const anyWord = new RegExp(`(${words.map(escapeRe).join('|')})`, 'giu');
  // Splitting keeps what the group matched, as every second piece.
  return text
    .split(anyWord)
    .map((piece, i) => ({ text: piece, hit: i % 2 === 1 }))
    .filter((piece) => piece.text);
}

/** The start of the latest such day before today; 0 is Sunday. */
export function lastWeekday(weekday: number, now: Date | number) {
  const day = new Date(now);
  const back = (day.getDay() - weekday + 7) % 7 || 7;
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() - back);
}
