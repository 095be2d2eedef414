import { gameFallback, publicGame } from './games';
import { newTicTacToe, playTicTacToe } from './ticTacToe';
import { newTrivia, pickTrivia, revealTrivia, triviaScores } from './trivia';
import { guessWord, markGuess, newWordGuess } from './wordGuess';

/** Plays on until a move is refused; a refusal is the result. */
function playAll<Game extends object, Move>(
  start: Game,
  moves: Move[],
  play: (game: Game, move: Move) => Game | string,
) {
  let game = start;
  for (const move of moves) {
    const next = play(game, move);
    if (typeof next === 'string') return next;
    game = next;
  }
  return game;
}

/** "a4" is a move of player a on square 4; a plays X. */
const tictactoe = (moves: string) =>
  playAll(newTicTacToe('a'), moves.split(' '), (game, move) =>
    playTicTacToe(game, move.charAt(0), Number(move.slice(1))),
  );

test.each([
  ['a0 b0', 'That square is taken.'],
  ['a0 a0', 'That square is taken.'],
  ['a9', 'Pick a square.'],
  ['a2.5', 'Pick a square.'],
  ['a0 a1', 'Waiting for someone to play O.'],
  ['a0 b1 a2 a3', 'Not your turn yet.'],
  ['b0', 'Not your turn yet.'],
  ['a0 b1 c2', 'Only the two players can move.'],
  ['a0 b3 a1 b4 a2 b5', 'This game is over.'],
])('tic-tac-toe %s: %s', (moves, refusal) => {
  expect(tictactoe(moves)).toBe(refusal);
});

test.each([
  ['a0 b3 a1 b4 a2', 'X', [0, 1, 2]],
  ['a0 b2 a1 b4 a5 b6', 'O', [2, 4, 6]],
  ['a0 b1 a2 b4 a3 b5 a7 b6 a8', 'draw', null],
  // The ninth move fills a row and a column at once.
  ['a0 b3 a1 b4 a5 b6 a8 b7 a2', 'X', [0, 1, 2]],
])('tic-tac-toe %s is won by %s', (moves, winner, line) => {
  expect(tictactoe(moves)).toMatchObject({ o: 'b', winner, line });
});

test.each([
  ['XXXBB', 'BXXXX', 'near hit hit near miss'],
  ['AACCX', 'ABCDE', 'hit miss hit miss miss'],
  ['crane', 'CRANE', 'hit hit hit hit hit'],
])('%s for %s: %s', (guess, word, marks) => {
  expect(markGuess(guess, word).join(' ')).toBe(marks);
});

const guessAll = (...guesses: string[]) =>
  playAll(newWordGuess(), guesses, (game, guess) => guessWord(game, 'a', guess, 'tiger'));

test('word guess takes any five letters once, until it is solved or used up', () => {
  expect(guessAll(' lemon ')).toMatchObject({ guesses: [{ word: 'LEMON' }], over: false, answer: null });
  expect(guessAll('four')).toBe('Guess a 5-letter word.');
  expect(guessAll('l3mon')).toBe('Guess a 5-letter word.');
  expect(guessAll('lemon', 'LEMON')).toBe('Someone already guessed that.');
  expect(guessAll('lemon', 'tiger')).toMatchObject({ solved: true, over: true, answer: 'TIGER' });
  const six = ['lemon', 'apple', 'grape', 'peach', 'mango', 'olive'];
  expect(guessAll(...six)).toMatchObject({ solved: false, over: true, answer: 'TIGER' });
  expect(guessAll(...six, 'tiger')).toBe('This game is over.');
});

const question = (answer: number) => ({
  q: 'Which?',
  choices: ['a', 'b', 'c', 'd'],
  category: 'Words',
  answer,
});

function answered(game: ReturnType<typeof newTrivia>, userId: string, at: number, choice: number) {
  const next = pickTrivia(game, userId, at, choice);
  if (typeof next === 'string') throw new Error(next);
  return next;
}

test('trivia takes one answer each to the open question and hides it until the reveal', () => {
  let game = newTrivia('host', [question(2), question(0)]);
  expect(pickTrivia(game, 'a', 1, 0)).toBe('That question is finished.');
  expect(pickTrivia(game, 'a', 0, 4)).toBe('Pick an answer.');
  game = answered(answered(game, 'a', 0, 2), 'b', 0, 1);
  expect(pickTrivia(game, 'a', 0, 1)).toBe('You already answered.');

  game = answered(answered(revealTrivia(game), 'a', 1, 0), 'c', 1, 0);
  const shown = publicGame(game) as typeof game;
  expect(shown.questions.map(({ answer }) => answer)).toEqual([2, -1]);
  expect(shown.picks.map(({ userId, choice }) => `${userId}${choice}`)).toEqual(['a2', 'b1', 'a-1', 'c-1']);
  expect(triviaScores(shown)).toEqual({ a: 1, b: 0, c: 0 });

  game = revealTrivia(game);
  expect(game).toMatchObject({ over: true, current: 2 });
  expect(triviaScores(game)).toEqual({ a: 2, b: 0, c: 1 });
  expect(revealTrivia(game)).toBe(game);
  expect(pickTrivia(game, 'd', 2, 0)).toBe('This game is over.');
});

test('players never get the secret word', () => {
  expect(publicGame({ ...newWordGuess(), secret: 'TIGER' })).toEqual(newWordGuess());
});

test('clients without games read what was started', () => {
  expect(gameFallback('tictactoe')).toBe('🎲 started tic-tac-toe — play it in the newest Quivel');
  expect(gameFallback('chess')).toBe(gameFallback('trivia'));
});
