/*
 * Checks the word list and the trivia questions as data: fixed sizes, no repeats, words in sorted
 * order, and an answer index that points at one of four different choices.
 */
import { TRIVIA } from './triviaQuestions';
import { WORDS } from './words';

test('the words and questions can be played', () => {
  expect(WORDS).toHaveLength(575);
  expect(WORDS).toEqual([...new Set(WORDS)].sort());
  expect(WORDS.filter((word) => !/^[A-Z]{5}$/.test(word))).toEqual([]);

  expect(TRIVIA).toHaveLength(58);
  expect(new Set(TRIVIA.map(({ q }) => q)).size).toBe(58);
  const broken = TRIVIA.filter(({ choices, answer }) => new Set(choices).size !== 4 || !choices[answer]);
  expect(broken).toEqual([]);
});
