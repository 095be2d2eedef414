import { constellationLink, inviteCodeFrom } from './inviteLinks';

test.each([
  [constellationLink('AbC123xy'), 'AbC123xy'],
  ['Come in: https://anywhere/c/AbC123xy?ref=1', 'AbC123xy'],
  ['Come in:\nhttps://anywhere/c/AbC123xy/', 'AbC123xy'],
  ['c/abcdef', 'abcdef'],
  [' abcdef ', 'abcdef'],
  ['anywhere/c/abcdef and more', null],
  ['anywhere/c/abcdef?\nand more', null],
  ['/C/abcdef', null],
  ['xc/abcdef', null],
  ['abcde', null],
  ['/c/abcde', null],
  ['a'.repeat(17), null],
  [`/c/${'a'.repeat(17)}`, null],
])('pasting %j', (pasted, code) => {
  expect(inviteCodeFrom(pasted)).toBe(code);
});
