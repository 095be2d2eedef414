/*
 * Covers the first-letter rule for text direction and the check for visible characters, including
 * blanks that count as letters but have no shape.
 */
import { canBeSeen, isRightToLeft } from './text';

test.each([
  ['שלום', true],
  ['«12» مرحبا, Maya', true],
  ['Maya: مرحبا', false],
  ['Привет', false],
  ['🙂 12', false],
])('"%s" runs from right to left: %s', (text, expected) => {
  expect(isRightToLeft(text)).toBe(expected);
});

test.each([
  ['👨‍👩‍👧', true],
  ['…', true],
  [' \u200b\u2060\ufeff ', false],
  ['\u3164\u2800\u115f', false],
])('"%s" can be seen: %s', (text, expected) => {
  expect(canBeSeen(text)).toBe(expected);
});
