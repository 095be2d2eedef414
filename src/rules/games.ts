import type { TicTacToeGame } from './ticTacToe';
import { publicTrivia, type TriviaGame } from './trivia';
import type { WordGuessGame } from './wordGuess';

/** A message's game, as its players may see it. */
export type ChatGame = TicTacToeGame | WordGuessGame | TriviaGame;

/** In the order in which they are offered. */
export const GAMES: readonly { kind: ChatGame['kind']; label: string; detail: string }[] = [
  { kind: 'tictactoe', label: 'Tic-tac-toe', detail: 'You against whoever plays next' },
  { kind: 'wordguess', label: 'Word guess', detail: 'Find the five-letter word together' },
  { kind: 'trivia', label: 'Trivia', detail: 'Five questions, everyone answers' },
];

/** The game with what players mustn't see yet. */
export type StoredGame = TicTacToeGame | (WordGuessGame & { secret: string }) | TriviaGame;

export function publicGame(game: StoredGame): ChatGame {
  if (game.kind === 'trivia') return publicTrivia(game);
  if (game.kind !== 'wordguess') return game;
  const { secret, ...shown } = game;
  return shown;
}

const FALLBACK_START = '🎲 started ';
const FALLBACK_END = ' — play it in the newest Quivel';

/** The message's body, for clients that can't show games. */
export function gameFallback(kind: string) {
  const game = kind === 'tictactoe' ? 'tic-tac-toe' : kind === 'wordguess' ? 'a word guess game' : 'trivia';
  return FALLBACK_START + game + FALLBACK_END;
}

/** That body without its advice, as previews show it; null for any other message. */
export function startedGame(body: string) {
  if (!body.startsWith(FALLBACK_START)) return null;
  return body.endsWith(FALLBACK_END) ? body.slice(0, -FALLBACK_END.length) : body;
}
