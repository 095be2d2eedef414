import { useState } from 'react';
import { playMove } from '@/core/stores/changeMessage';
import { GAMES, shortBody } from '@/rules';
import type { GameMove } from '@/rules/moves';
import { Text } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import type { CardProps } from '../cards';
import { Card } from './Card';
import { TicTacToe } from './TicTacToe';
import { Trivia } from './Trivia';
import { WordGuess } from './WordGuess';

/** What a game needs to know and to report. */
export type GameProps<Game> = {
  game: Game;
  /** A move is on its way. */
  busy: boolean;
  /** True when the move was accepted. */
  play: (move: GameMove) => Promise<boolean>;
  onLongPress: () => void;
};

/** A game that is played in its message. My move shows at once; what comes of it, the server says. */
export function GameCard({ message, onLongPress }: CardProps) {
  const [busy, setBusy] = useState(false);
  const { game, body } = message;
  if (!game) return null;
  const play = async (move: GameMove) => {
    setBusy(true);
    const result = await playMove(message, move);
    setBusy(false);
    if (!result.ok) inform("Can't do that", result.message);
    return result.ok;
  };
  const table = { busy, play, onLongPress };
  return (
    <Card label={GAMES.find(({ kind }) => kind === game.kind)?.label ?? 'Game'} icon="gamepad">
      {game.kind === 'tictactoe' ? (
        <TicTacToe game={game} {...table} />
      ) : game.kind === 'wordguess' ? (
        <WordGuess game={game} {...table} />
      ) : game.kind === 'trivia' ? (
        <Trivia game={game} {...table} />
      ) : (
        <Text>{shortBody(body)}</Text>
      )}
    </Card>
  );
}
