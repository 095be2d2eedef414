/*
 * Checks the line that says who is in a voice nebula, and the cleaning of nebula names by kind.
 */
import { cleanNebulaName, voiceLine } from './nebulas';

const person = (displayName: string, username = 'user') => ({ displayName, username });
const three = [person('Alpha One'), person('Beta'), person('Gamma')];

test.each([
  [[person('Alpha Star'), person('  ', 'beta')], undefined, 'Alpha and beta in Campfire'],
  [three, undefined, 'Alpha, Beta and Gamma in Campfire'],
  [three, 7, 'Alpha, Beta, Gamma and 4 others in Campfire'],
  [three.slice(0, 1), 2, 'Alpha and 1 other in Campfire'],
  [three.slice(0, 1), 1, 'Alpha in Campfire'],
  [[], undefined, ' in Campfire'],
])('voiceLine %#', (people, total, expected) => {
  expect(voiceLine(people, 'Campfire', total)).toBe(expected);
});

// The limit counts code points, not UTF-16 units: 33 letters are too many, while the 16 pairs of
// wide characters are 32 code points and pass, though they take 64 units.
test.each([
  ['text', ' Homework  Help! ', 'homework-help'],
  ['text', '--clips--', 'clips'],
  ['text', 'Looking -- for group', 'looking-for-group'],
  ['text', 'ｇｅｎｅｒａｌ', 'general'],
  ['text', 'a\u202Eb\u200Bc', 'abc'],
  ['text', '?!', null],
  ['text', 'a'.repeat(33), null],
  ['text', '𝟘𐐀'.repeat(16), '0𐐨'.repeat(16)],
  ['forum', 'Memes', 'memes'],
  ['voice', ' Squad   Up ', 'Squad Up'],
  ['voice', '\u200B', null],
] as const)('%s nebula named %j', (kind, name, expected) => {
  // Only voice names keep their capitals and single spaces.
  expect(cleanNebulaName(name, kind)).toBe(expected);
});
