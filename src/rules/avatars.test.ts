/*
 * Fixes the palette index of a few texts, so a changed hash shows here.
 */
import { colorsFor, PALETTE } from './avatars';

test.each([
  ['', 0],
  ['a', 6],
  ['new', 5],
  ['\u{1F600}', 1],
  ['u_12345678', 2],
])('%j keeps its colours', (text, index) => {
  expect(colorsFor(text)).toBe(PALETTE[index]);
});
