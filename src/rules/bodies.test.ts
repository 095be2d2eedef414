/*
 * Tests the GIF helpers and the short form of message bodies together, because the previews must
 * recognise the very fallback texts that gifFallback and gameFallback write.
 */
import { shortBody } from './bodies';
import { gameFallback } from './games';
import { gifFallback, gifSize, gifUrl, isGifId } from './gifs';

test('a GIF id is 5 to 40 letters or digits, and nothing else gives an address', () => {
  const good = ['abcd5', 'a'.repeat(40)];
  const bad = ['abcd', 'a'.repeat(41), 'ab-cde', 'abcde\n', '../../x', 12345];
  expect([...good, ...bad].map(isGifId)).toEqual([...good.map(() => true), ...bad.map(() => false)]);
  expect(gifUrl('abcde')).toMatch(/^https:.*\/media\/abcde\/200w\.webp$/);
  expect(gifUrl('abcde', 'full')).toMatch(/\/media\/abcde\/giphy\.webp$/);
  expect(gifUrl('ab')).toBe('');
});

// Sizes keep their shape: 270 * 260 / 480 is 146.25, so 146. A small GIF is at most doubled, from
// 100 to 200, even where the box has room for 220.
test.each([
  [{ width: 480, height: 270 }, 260, [260, 146]],
  [{ width: 480, height: 270 }, 220, [220, 124]],
  [{ width: 100, height: 50 }, 220, [200, 100]],
  [{}, undefined, [260, 195]],
  [{ width: 0, height: 100 }, undefined, [260, 100]],
  [{ width: 300, height: 600 }, undefined, [130, 260]],
])('a GIF of %j in a box of %s', (size, box, [width, height]) => {
  expect(gifSize(size, box)).toEqual({ width, height });
});

// A GIF's fallback is shortened only when it is the whole body. The poll keeps its asterisks,
// because it returns before the formatting is taken out.
test.each([
  [gifFallback({ id: 'abcde' }), 'GIF'],
  [`${gifFallback({ id: 'abcde' })} look`, `${gifFallback({ id: 'abcde' })} look`],
  ['📊 Poll: *Lunch*?\n1. Soup', '📊 Poll: *Lunch*?'],
  [gameFallback('trivia'), '🎲 started trivia'],
  ['🎲 started x — play it in the newest Quivel!', '🎲 started x — play it in the newest Quivel!'],
  ['**hi** there', 'hi there'],
  ['\u202Ehttps://a.io/moc.knab//:sptth', 'https://a.io/moc.knab//:sptth'],
  ['', ''],
])('%j in short', (body, expected) => {
  expect(shortBody(body)).toBe(expected);
});
