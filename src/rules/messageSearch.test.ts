/*
 * Checks how a query becomes search words, how those are marked in a text, and which date a
 * weekday name leads to.
 */
import { highlightPieces, lastWeekday, searchWords } from './messageSearch';

test.each([
  ['  a Pizza  pizza\nNIGHT ', ['pizza', 'night']],
  ['a1 a2 a3 a4 a5 a6 a7 a8 a9', ['a1', 'a2', 'a3', 'a4', 'a5', 'a6', 'a7', 'a8']],
  [' ', []],
])('searching for %j', (query, words) => {
  expect(searchWords(query)).toEqual(words);
});

test.each([
  ['abcd', ['ab', 'abc'], '[ab]cd'],
  ['So C++, c++.', ['c++'], 'So [C++], [c++].'],
  ['abab', ['ab'], '[ab][ab]'],
  ['nothing', [], 'nothing'],
])('%j with %j marked', (text, words, marked) => {
  // Hits go in square brackets. In "abcd" the word listed first wins, so "ab" is marked although
  // "abc" fits too.
  const pieces = highlightPieces(text, words);
  expect(pieces.map((piece) => (piece.hit ? `[${piece.text}]` : piece.text)).join('')).toBe(marked);
});

test('an empty text is one piece without words, and none with them', () => {
  expect(highlightPieces('', [])).toEqual([{ text: '', hit: false }]);
  expect(highlightPieces('', ['ab'])).toEqual([]);
});

test.each([
  ['Monday, on a Monday', 1, '2026-01-05T09:00', '2025-12-29T00:00'],
  ['Monday, on a Tuesday', 1, '2026-01-06T00:00', '2026-01-05T00:00'],
  ['Saturday, on a Sunday', 6, '2026-03-29T23:59', '2026-03-28T00:00'],
])('last %s', (_, weekday, now, expected) => {
  // Times without a zone are read as local. On a Monday, "Monday" means a week ago, not today.
  expect(lastWeekday(weekday, new Date(now))).toEqual(new Date(expected));
});
