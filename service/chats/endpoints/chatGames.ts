/*
 * Starts games inside chat messages and applies the players' moves to them. The full state,
 * including a word game's secret, stays in the games map under the message's id, while the message
 * carries what publicGame lets through. A move runs through play, which returns either the next
 * state or a text saying why it was refused. Only a next state is stored and shown, so a refused
 * move changes nothing.
 */
import { randomInt } from 'node:crypto';
import type { Message } from '@/core/records';
import {
  gameFallback,
  newTrivia,
  pickTrivia,
  publicGame,
  revealTrivia,
  type StoredGame,
  TRIVIA_COUNT,
} from '@/rules';
import { newTicTacToe, playTicTacToe } from '@/rules/ticTacToe';
import { guessWord, newWordGuess } from '@/rules/wordGuess';
import type { Family } from '../../server/frame';
import { fields, refuse, textOf } from '../../server/http';
import { messageHere, writingIn } from '../access';
import { TRIVIA } from '../triviaQuestions';
import { WORDS } from '../words';
import { change, say } from '../writing';

/** The games that stand in messages: players send moves, and only the service knows what is hidden. */
export const chatGames: Family = (app, service) => {
  const { games } = service.state;

  // Gives each question one random place, sorts by it and keeps the first TRIVIA_COUNT, so a game
  // doesn't ask the same entry twice.
  const questions = () =>
    TRIVIA.map((question) => ({ question, place: Math.random() }))
      .sort((a, b) => a.place - b.place)
      .slice(0, TRIVIA_COUNT)
      .map(({ question }) => question);
  const shown = (game: StoredGame) => publicGame(game) as Message['game'];

  app.post('/conversations/:id/games', async (c) => {
    const { kind } = await fields(c);
    const { me, chat } = writingIn(c, service);
    const game: StoredGame =
      kind === 'tictactoe'
        ? newTicTacToe(me.id)
        : kind === 'wordguess'
          ? { ...newWordGuess(), secret: WORDS[randomInt(WORDS.length)] ?? 'LIGHT' }
          : kind === 'trivia'
            ? newTrivia(me.id, questions())
            : refuse(400, "We don't know that game.");
    // The message has to be made first, because its id is the key under which the game is kept.
    const message = say(service, chat, { senderId: me.id, body: gameFallback(game.kind), game: shown(game) });
    games.set(message.id, game);
    return c.json({ message });
  });

  app.post('/conversations/:id/messages/:mid/move', async (c) => {
    const move = await fields(c);
    const { me, chat, message } = messageHere(c, service);
    const game = games.get(message.id) ?? refuse(404, 'That game is gone.');
    const next = play(game, me.id, move);
    if (typeof next === 'string') refuse(400, next);
    games.set(message.id, next);
    return c.json({ message: change(service, chat, message, { game: shown(next) }) });
  });

  function play(game: StoredGame, userId: string, move: Record<string, unknown>): StoredGame | string {
    if (game.kind === 'tictactoe') return playTicTacToe(game, userId, Number(move.square));
    if (game.kind === 'trivia') {
      // Only a literal true asks for the answer; anything else in reveal is treated as a pick.
      if (move.reveal !== true) return pickTrivia(game, userId, Number(move.question), Number(move.choice));
      return game.host === userId ? revealTrivia(game) : 'Only the host can show the answer.';
    }
    const next = guessWord(game, userId, textOf(move.word), game.secret);
    // The secret is put back on the new state, since the next guess is compared with the stored
    // one.
    return typeof next === 'string' ? next : { ...next, secret: game.secret };
  }
};
