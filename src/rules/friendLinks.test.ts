import {
  FRIEND_LINK_PATTERN,
  friendLinkCodeFrom,
  friendLinkJoinedLine,
  friendLinkSlug,
  friendLinkText,
  friendLinkUrl,
} from './friendLinks';

const CODE = 'ana-aB3xY9';

test.each([
  ['a-aB3xY9', true],
  [`${'a'.repeat(12)}-aB3xY9`, true],
  [`${'a'.repeat(13)}-aB3xY9`, false],
  ['-aB3xY9', false],
  ['Ana-aB3xY9', false],
  ['ana-aB3xY', false],
  ['ana-aB3xY9z', false],
  [' ana-aB3xY9', false],
  ['ana-aB3xY9\n', false],
])('the code %j', (code, fits) => {
  expect(FRIEND_LINK_PATTERN.test(code)).toBe(fits);
});

test.each([
  [friendLinkUrl(CODE), CODE],
  [friendLinkText(CODE), CODE],
  [`i/${CODE}/`, CODE],
  [`Join me: https://anywhere/i/${CODE}?from=chat`, CODE],
  [`https://anywhere/register?a=1&friend=${CODE}#top`, CODE],
  [`  ${CODE} `, CODE],
  [`anywhere/i/${CODE}z`, null],
  [`anywhere/i/${CODE}.`, null],
  [`anywhere/hi/${CODE}`, null],
  [`friend=${CODE}`, null],
  [`anywhere?friend=${CODE}/`, null],
])('pasting %j', (pasted, code) => {
  expect(friendLinkCodeFrom(pasted)).toBe(code);
});

test.each([
  ['Ana.María_Fernández-99', 'anamarafernn'],
  ['Ёж__', 'quivel'],
])('the slug of %s', (name, slug) => {
  expect(friendLinkSlug(name)).toBe(slug);
});

test.each([
  [-1, 'New link. Nobody has used it yet.'],
  [0, 'New link. Nobody has used it yet.'],
  [1, '1 friend joined from your link'],
  [2, '2 friends joined from your link'],
])('%i joined', (joined, line) => {
  expect(friendLinkJoinedLine(joined)).toBe(line);
});
