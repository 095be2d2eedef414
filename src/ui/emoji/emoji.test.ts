/*
 * Checks which messages are drawn large, how the real emoji table is grouped and searched, and how
 * the recent emoji are kept in storage.
 */
import table from 'emojibase-data/en/compact.json';
import { prefs } from '@/core/storage';
import { isJumbo } from './jumbo';
import { QUICK_REACTIONS } from './quickReactions';
import { noteEmojiUsed, recentEmoji } from './recent';
import { groupEmoji, searchEmoji } from './table';

// The last two rows both hold ten emoji and differ in length: a family of 11 code units makes 110,
// within the limit of 120, while a kiss with skin tones has 15 and makes 150. A bare 7 is no emoji
// without its keycap mark.
test.each([
  ['', false],
  ['  ', false],
  ['7', false],
  ['🔥', true],
  ['🔥 👍🏽 👨‍👩‍👧 🇵🇹 7️⃣ ❤️', true],
  ['🔥a', false],
  ['🔥'.repeat(10), true],
  ['🔥'.repeat(11), false],
  ['👨‍👩‍👧‍👦'.repeat(10) + ' '.repeat(10), true],
  ['👩🏽‍❤️‍💋‍👨🏽'.repeat(10), false],
])('%j is drawn large: %s', (body, jumbo) => {
  expect(isJumbo(body)).toBe(jumbo);
});

test('the picker gives the very texts of the quick reactions, and finds by any word', () => {
  const groups = groupEmoji(table);
  expect(groups).toHaveLength(9);
  const all = groups.flatMap((group) => group.emoji.map(({ emoji }) => emoji));
  expect(all).toEqual(expect.arrayContaining(QUICK_REACTIONS));
  expect(new Set(all).size).toBe(all.length);
  // One of the characters in TOO_NEW, which the grouping leaves out.
  expect(all).not.toContain('\u{1FAE9}');

  expect(searchEmoji(groups, ' THUMBS UP ')[0]?.emoji).toBe('👍');
  // Not those who are scared, nor hearts, which are "cardiac".
  expect(searchEmoji(groups, 'car', 120).findIndex(({ emoji }) => emoji === '🚗')).toBeLessThan(16);
  expect(searchEmoji(groups, 'mic', 2).map(({ emoji }) => emoji)).toEqual(['🎙️', '🎤']);
  expect(searchEmoji(groups, 'face')).toHaveLength(60);
  expect(searchEmoji(groups, ' ')).toEqual([]);
});

test('an emoji used before the saved ones were read joins them', async () => {
  // As many as are kept, so a new emoji must push out the last one.
  const saved = Array.from({ length: 24 }, (_, n) => String.fromCodePoint(0x1f400 + n));
  await prefs.set('recentEmoji', saved);
  // The second call starts before the first has finished, and must build on its list. The fire
  // pushes out the last saved emoji, then the fourth moves to the front and the length stays 24.
  await Promise.all([noteEmojiUsed('🔥'), noteEmojiUsed(saved[3] ?? '')]);
  const expected = [saved[3], '🔥', ...saved.filter((_, at) => at !== 3)].slice(0, 24);
  expect(await recentEmoji()).toEqual(expected);
  expect(await prefs.get('recentEmoji', [])).toEqual(expected);
});
