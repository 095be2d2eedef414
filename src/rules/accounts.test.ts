/*
 * Holds the account rules to their exact wording and limits, with inputs on both sides of a
 * boundary. The checks return the first problem they find, so the tables also fix the order in
 * which problems are reported. Ages and countdowns are measured from TODAY, never from the real
 * clock.
 */
import {
  birthdayProblem,
  cleanNickname,
  displayNameProblem,
  isRealDate,
  nicknameProblem,
  passwordProblem,
  soloCountdown,
  strengthOf,
  usernameProblem,
} from './accounts';

const FORM = 'Use letters, numbers, periods and underscores. Start and end with a letter or number.';
const TODAY = new Date('2030-06-15T12:00:00Z');

// 'ana\n' fails because $ without the m flag doesn't match before a closing line break. 'an._a'
// fits the pattern and only falls at the check for neighbours.
test.each([
  ['a', 'Usernames need at least 3 characters.'],
  ['a'.repeat(20), null],
  ['a'.repeat(21), 'Usernames can be at most 20 characters.'],
  ['_ana', FORM],
  ['ana.', FORM],
  ['an-a', FORM],
  ['añna', FORM],
  ['ana\n', FORM],
  ['an._a', "Periods and underscores can't be next to each other."],
  ['aDmIn', "That username isn't available."],
  ['a.b_c', null],
])('username %j', (name, problem) => {
  expect(usernameProblem(name)).toBe(problem);
});

// The Arabic digit ٣ doesn't count as a number, while the Cyrillic ж does count as a letter.
test.each([
  [displayNameProblem, '', 'Enter a display name.'],
  [displayNameProblem, '   ', null],
  [displayNameProblem, 'x'.repeat(33), 'Display names can be at most 32 characters.'],
  [displayNameProblem, 'A\u200Bna', "Display names can't contain hidden characters."],
  [displayNameProblem, 'A\tna', "Display names can't contain hidden characters."],
  [nicknameProblem, '', null],
  [nicknameProblem, 'A\u202Ena', "Nicknames can't contain hidden characters."],
  [passwordProblem, 'abcdefgh', 'Passwords need at least one number.'],
  [passwordProblem, 'abcdefg٣', 'Passwords need at least one number.'],
  [passwordProblem, '12345678', 'Passwords need at least one letter.'],
  [passwordProblem, '1234567ж', null],
  [passwordProblem, 'a1'.repeat(65), 'Passwords can be at most 128 characters.'],
])('%p of %j', (problemOf, text, problem) => {
  expect(problemOf(text)).toBe(problem);
});

test('a nickname is stored with single spaces', () => {
  expect(cleanNickname(' Ana\n\u00A0 Bo ')).toBe('Ana Bo');
});

// Eight spaces meet the length rule alone, since a space is no symbol.
test.each([
  ['', 0],
  ['        ', 1],
  ['abcdefgh', 2],
  ['abcdefg1', 3],
  ['abcdef1!', 4],
])('strength of %j', (password, strength) => {
  expect(strengthOf(password)).toBe(strength);
});

// Somebody born on 2017-06-15 turns 13 on TODAY; a day later makes them 12.
test.each([
  ['2010-1-02', 'Enter your birthday.'],
  ['2015-02-29', "That date doesn't exist."],
  ['2015-13-01', "That date doesn't exist."],
  ['2015-00-10', "That date doesn't exist."],
  ['2015-04-31', "That date doesn't exist."],
  ['1899-12-31', 'Check the year you were born.'],
  ['2030-06-16', "Your birthday can't be in the future."],
  ['2017-06-15', null],
  ['2017-06-16', 'You need to be at least 13 to use Quivel.'],
])('born %s', (birthday, problem) => {
  expect(birthdayProblem(birthday, TODAY)).toBe(problem);
});

// Years 4 and 2000 are leap years, but 1900 divides by 100 and not by 400.
test('leap days follow the century rule', () => {
  expect(['0004-02-29', '1900-02-29', '2000-02-29'].map(isRealDate)).toEqual([true, false, true]);
});

// Parts of a second round up, so 59_001 ms still reads 1:00, and a time already past stays at
// 0:00.
test.each([
  [60_001, null],
  [60_000, '1:00'],
  [59_001, '1:00'],
  [4200, '0:05'],
  [-5000, '0:00'],
])('a call alone, %d ms from its end', (left, text) => {
  expect(soloCountdown(new Date(TODAY.getTime() + left).toISOString(), TODAY.getTime())).toBe(text);
});

test('a call without a readable end counts nothing down', () => {
  expect(soloCountdown('soon', 0)).toBeNull();
  expect(soloCountdown(null, 0)).toBeNull();
});
