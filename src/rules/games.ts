import type { TicTacToeGame } from './ticTacToe';
import { publicTrivia, type TriviaGame } from './trivia';
import type { WordGuessGame } from './wordGuess';

/** A message's game, as its players may see it. */
export type ChatGame = TicTacToeGame | WordGuessGame | TriviaGame;

/** The game with what players mustn't see yet. */
export type StoredGame = TicTacToeGame | (WordGuessGame & { secret: string }) | TriviaGame;

export function publicGame(game: StoredGame): ChatGame {
  if (game.kind === 'trivia') return publicTrivia(game);
  if (game.kind !== 'wordguess') return game;
  const { secret, ...shown } = game;
  return shown;
}

/** The message's body, for clients that can't show games. */
export function gameFallback(kind: string) {
  const game = kind === 'tictactoe' ? 'tic-tac-toe' : kind === 'wordguess' ? 'a word guess game' : 'trivia';
  return `🎲 started ${game} — play it in the newest Quivel`;
}
