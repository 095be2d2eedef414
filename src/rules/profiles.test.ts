/*
 * Checks how typed pronouns and tags are tidied, shortened and emptied.
 */
import { cleanInterestTag, cleanPronouns } from './profiles';

test('pronouns and tags are cleaned, and cut between characters', () => {
  expect(cleanPronouns('  they /\n them ')).toBe('they / them');
  expect(cleanPronouns('  ')).toBeNull();
  // The emoji takes two UTF-16 units, 41 in all, so it goes whole rather than by half.
  expect(cleanPronouns(`${'x'.repeat(39)}😀`)).toBe('x'.repeat(39));
  expect(cleanInterestTag('ｃｏｏｋｉｎｇ')).toBe('cooking');
  expect(cleanInterestTag('x'.repeat(30))).toBe('x'.repeat(24));
  expect(cleanInterestTag('  ')).toBe('');
});
