import type { ChatGame } from './games';
import { playTicTacToe } from './ticTacToe';
import { pickTrivia } from './trivia';

/** What a player sends. A reveal shows the open question's answer. */
export type GameMove =
  { square: number } | { word: string } | { question: number; choice: number } | { reveal: true };

/**
 * The game after a move, as far as its player can know: a guess has no marks yet. A move that isn't allowed, or is
 * made already, changes nothing.
 */
export function foreseeMove(game: ChatGame, userId: string, move: GameMove): ChatGame {
  if (game.kind === 'tictactoe' && 'square' in move) {
    const next = playTicTacToe(game, userId, move.square);
    return typeof next === 'string' ? game : next;
  }
  if (game.kind === 'trivia' && 'choice' in move) {
    const next = pickTrivia(game, userId, move.question, move.choice);
    return typeof next === 'string' ? game : next;
  }
  if (game.kind === 'wordguess' && 'word' in move) {
    const { guesses, over, maxGuesses } = game;
    const { word } = move;
    if (over || guesses.length >= maxGuesses || guesses.some((earlier) => earlier.word === word)) return game;
    return { ...game, guesses: [...guesses, { userId, word, marks: [] }] };
  }
  return game;
}

export function hasMoved(game: ChatGame, userId: string, move: GameMove): boolean {
  if (game.kind === 'tictactoe' && 'square' in move) {
    const mark = userId === game.x ? 'X' : userId === game.o ? 'O' : null;
    return mark !== null && game.board[move.square] === mark;
  }
  if (game.kind === 'trivia' && 'choice' in move) {
    return game.picks.some((pick) => pick.userId === userId && pick.question === move.question);
  }
  if (game.kind === 'wordguess' && 'word' in move) {
    return game.guesses.some((guess) => guess.userId === userId && guess.word === move.word);
  }
  return false;
}
