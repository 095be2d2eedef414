/*
 * Checks how invite codes are read from pasted and running text, and the wording of an invite's
 * remaining time. Links are built with `constellationLink`, so they follow the configured site
 * host.
 */
import { constellationLink, expiryOf, inviteCodeFrom, inviteCodeIn } from './inviteLinks';

const link = constellationLink('AbC123');

// A code has 6 to 16 characters, hence the cases with 5 and 17.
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

test.each([
  [`${link}`, 'AbC123'],
  [`Come! (https://www.${link}), all of you`, 'AbC123'],
  [`${constellationLink('First1')} or ${link}`, 'First1'],
  [`${link}?from=me`, 'AbC123'],
  [`${link}_`, null],
  [`x${link}`, null],
  [`HTTPS://${link}`, null],
  [constellationLink('a'.repeat(17)), null],
])('the invite in %j', (text, code) => {
  expect(inviteCodeIn(text)).toBe(code);
});

// Time is rounded down: 23 hours 59 minutes give 23 hours, while 20 minutes would give 0 and are
// raised to 1.
test.each([
  [25 * 60, 'expires in 1 day'],
  [24 * 60 - 1, 'expires in 23 hours'],
  [20, 'expires in 1 hour'],
  [0, 'expired'],
])('an invite with %i minutes left', (minutes, text) => {
  const now = Date.parse('2030-05-01T12:00:00Z');
  expect(expiryOf(new Date(now + minutes * 60_000).toISOString(), now)).toBe(text);
});
