import { FRIEND_LINK_PATTERN, friendLinkJoinedLine, friendLinkSlug } from './friendLinks';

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
