import { isRightToLeft } from './text';

test.each([
  ['שלום', true],
  ['«12» مرحبا, Maya', true],
  ['Maya: مرحبا', false],
  ['Привет', false],
  ['🙂 12', false],
])('"%s" runs from right to left: %s', (text, expected) => {
  expect(isRightToLeft(text)).toBe(expected);
});
