export const WORD_LENGTH = 5;

/** The right letter in its place, a letter of another place, or none of the word's. */
export type GuessMark = 'hit' | 'near' | 'miss';

export type WordGuessEntry = { userId: string; word: string; marks: GuessMark[] };

export type WordGuessGame = {
  kind: 'wordguess';
  guesses: WordGuessEntry[];
  maxGuesses: number;
  solved: boolean;
  over: boolean;
  /** Told once the game is over. */
  answer: string | null;
};

export const newWordGuess = (): WordGuessGame => ({
  kind: 'wordguess',
  guesses: [],
  maxGuesses: 6,
  solved: false,
  over: false,
  answer: null,
});

/** Each letter of the word answers for one letter of the guess: exact places first, then from the left. */
export function markGuess(guess: string, word: string): GuessMark[] {
  const letters = [...guess.toUpperCase()];
  const wanted = [...word.toUpperCase()];
  const left = wanted.filter((letter, i) => letter !== letters[i]);
  return letters.map((letter, i) => {
    if (letter === wanted[i]) return 'hit';
    const found = left.indexOf(letter);
    if (found < 0) return 'miss';
    left.splice(found, 1);
    return 'near';
  });
}

/** The game after the guess, or what to tell a player whose guess is refused. */
export function guessWord(
  game: WordGuessGame,
  userId: string,
  guess: string,
  secret: string,
): WordGuessGame | string {
  if (game.over) return 'This game is over.';
  const word = guess.trim().toUpperCase();
  if (word.length !== WORD_LENGTH || /[^A-Z]/.test(word)) return `Guess a ${WORD_LENGTH}-letter word.`;
  if (game.guesses.some((earlier) => earlier.word === word)) return 'Someone already guessed that.';

  const marks = markGuess(word, secret);
  const guesses = [...game.guesses, { userId, word, marks }];
  const solved = marks.every((mark) => mark === 'hit');
  const over = solved || guesses.length >= game.maxGuesses;
  return { ...game, guesses, solved, over, answer: over ? secret.toUpperCase() : null };
}
