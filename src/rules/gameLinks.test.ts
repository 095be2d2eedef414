import { formatLinkCode, normalizeLinkCode } from './gameLinks';

test.each([
  ['123456', '123456'],
  [' 123 456 ', '123456'],
  [formatLinkCode('123456'), '123456'],
  ['12345', null],
  ['1234567', null],
  ['12345a', null],
  ['１２３４５６', null],
])('the link code typed as %j', (typed, code) => {
  expect(normalizeLinkCode(typed)).toBe(code);
});
