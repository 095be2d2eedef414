import { workOf } from '../../test/work';
import {
  blockedWordIn,
  cleanBlockedWord,
  filterText,
  linksIn,
  newMemberWait,
  slowModeLabel,
  slowModeWait,
} from './automod';

test.each([
  [' ＢＡＤ   Word ', 'bad word'],
  ['a*b', 'a*b'],
  ['a', null],
  ['a!', null],
  ['*', null],
  ['', null],
  ['x'.repeat(40), 'x'.repeat(40)],
  ['x'.repeat(41), null],
])('blocking %j', (typed, word) => {
  expect(cleanBlockedWord(typed)).toBe(word);
});

test.each([
  ['H3llo, W.O.R.L.D!', 'hello w o r l d', 'hello world'],
  ['sh!p ahoy! b|g |', 'ship ahoy big', 'ship ahoy big'],
  ['d-o-g  c a t', 'd o g c a t', 'dog c a t'],
])('filtering %j', (message, spaced, squashed) => {
  expect(filterText(message)).toEqual({ spaced, squashed });
});

test.each([
  ['BAD', ['bad'], 'bad'],
  ['so B.A.D.', ['bad'], 'bad'],
  ['b-a-d', ['bad'], 'bad'],
  ['b4d', ['bad'], 'bad'],
  ['bád', ['bad'], 'bad'],
  ['badly', ['bad'], null],
  ['b a d', ['bad'], null],
  ['badly', ['bad*'], 'bad*'],
  ['bad', ['bad*d'], null],
  ['a big bad thing', ['b*g b*d'], 'b*g b*d'],
  ['bad big', ['big bad'], null],
  ['big', ['big bad'], null],
  ['big old bad', ['big bad'], null],
  ['worse and bad', ['none', 'bád', 'worse'], 'bád'],
  [' ', ['bad'], null],
  ['anything', ['*', '!!', ''], null],
])('%j with %j blocked', (message, blocked, found) => {
  expect(blockedWordIn(message, blocked)).toBe(found);
});

test.each([
  ['Look (HTTPS://WWW.Example.COM:80/Some/Path/).', ['example.com:80/Some/Path']],
  ['www.example.com, http://example.com', ['example.com', 'example.com']],
  ['example.com awww.example.com', []],
])('the links in %j', (message, links) => {
  expect(linksIn(message)).toEqual(links);
});

test('no message keeps the filters busy', () => {
  const work = workOf(() => {
    expect(blockedWordIn('a'.repeat(100_000), [`${'a*'.repeat(19)}b`])).toBeNull();
    expect(filterText(`a${'.'.repeat(100_000)} `).spaced).toBe('a');
    expect(linksIn(`www.x${'.'.repeat(100_000)}x`)).toHaveLength(1);
  });
  expect(work).toBeLessThan(1000);
});

test('those who must wait hear how long', () => {
  expect([30, 90, 120].map(slowModeLabel)).toEqual(['30 s', '2 min', '2 min']);
  expect(slowModeWait(0.2)).toBe('Slow mode is on here: you can post again in 1 second.');
  expect(newMemberWait(4.5, 10)).toBe('New members can post after 10 minutes. You can post in 5 minutes.');
});
