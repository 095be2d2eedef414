/*
 * Draws a tic-tac-toe game inside a message and turns a press on an empty square into a move. No
 * state of the game is kept here: a press hands the square's index to `play`, and the board
 * changes when a new `game` comes in. Which seat the viewer has is worked out from the game and
 * the viewer's id. That one answer decides both what the line below the board says and which
 * squares can be pressed, so the two agree.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { Mark, TicTacToeGame } from '@/rules/ticTacToe';
import { Text } from '@/ui/controls';
import { useReduceMotion } from '@/ui/motion';
import { useTheme } from '@/ui/theme';
import { type People, shortName, useNamed } from '../names';
import { useSurroundings } from '../surroundings';
import type { GameProps } from './GameCard';
import { MoveButton } from './MoveButton';

export function TicTacToe({ game, busy, play, onLongPress }: GameProps<TicTacToeGame>) {
  const { meId, canAct } = useSurroundings();
  const status = useNamed((people) => statusLine(game, meId, people));
  // False for an onlooker once both seats are held, and for everybody once there is a winner or a
  // draw. It doesn't change from turn to turn; `mayMove` does.
  const isPlaying = canAct && !game.winner && seatOf(game, meId) !== null;
  // A move still under way blocks the next one, so two quick presses can't both be sent from the
  // same board.
  const mayMove = isPlaying && !busy && isMyTurn(game, meId);
  return (
    <>
      <View style={styles.seats}>
        <Seat game={game} mark="X" />
        <Seat game={game} mark="O" />
      </View>
      <View style={styles.board}>
        {game.board.map((mark, square) => (
          <Square
            // biome-ignore lint/suspicious/noArrayIndexKey: a square is its place
            key={square}
            label={`Square ${square + 1}, ${mark || 'empty'}`}
            mark={mark}
            wins={game.line?.includes(square) ?? false}
            playing={isPlaying}
            onPress={mayMove && !mark ? () => play({ square }) : undefined}
            onLongPress={onLongPress}
          />
        ))}
      </View>
      <Text
        accessibilityLiveRegion="polite"
        size={14}
        weight={game.winner ? 'bold' : 'regular'}
        tone={game.winner ? 'ink' : 'muted'}
        style={styles.status}
      >
        {status}
      </Text>
    </>
  );
}

/** Whoever isn't playing yet may take the free seat. */
const seatOf = ({ x, o }: TicTacToeGame, meId: string): Mark | null =>
  meId === x ? 'X' : meId === o || o === null ? 'O' : null;

/**
 * An onlooker's seat is null, which equals neither mark, so it's never their turn.
 */
const isMyTurn = (game: TicTacToeGame, meId: string) => !game.winner && seatOf(game, meId) === game.turn;

/**
 * Null for O as long as nobody has taken that seat.
 */
const playerOf = ({ x, o }: TicTacToeGame, mark: Mark) => (mark === 'X' ? x : o);

/**
 * The order of the cases matters. A draw is a `winner` too, but no mark, so it has to be dealt
 * with before `playerOf` looks for a player.
 */
function statusLine(game: TicTacToeGame, meId: string, people: People) {
  const { winner, turn, x, o } = game;
  if (winner === 'draw') return "It's a draw!";
  if (winner) {
    const player = playerOf(game, winner);
    if (player === meId) return 'You win! 🎉';
    return `${player ? shortName(people, player, meId) : 'someone'} wins! 🎉`;
  }
  // With X held by theo, O free and O to move, maya counts as O and is invited to take the seat by
  // moving. Once `o` is set, or for the holder of X, it's plainly "Your turn".
  if (isMyTurn(game, meId)) return o || meId === x ? 'Your turn' : 'Make a move to play O';
  const holder = playerOf(game, turn);
  // The holder is missing when O is to move and its seat is free. Anybody but X has left through
  // the line above by then, so this is what X reads while waiting.
  return holder ? `${shortName(people, holder, meId)}'s turn` : 'Waiting for someone to play O';
}

function Seat({ game, mark }: { game: TicTacToeGame; mark: Mark }) {
  const { c } = useTheme();
  const { meId } = useSurroundings();
  const player = playerOf(game, mark);
  const name = useNamed((people) => (player ? shortName(people, player, meId) : 'open seat'));
  // `turn` still names a mark after the game has ended, so the winner is checked first. The seat
  // without the turn keeps a transparent border, so that nothing shifts as the highlight moves
  // across.
  const hasTurn = !game.winner && game.turn === mark;
  return (
    <View
      style={[
        styles.seat,
        hasTurn
          ? { backgroundColor: c.accentSoft, borderColor: c.accent }
          : { backgroundColor: c.surface, borderColor: 'transparent' },
      ]}
    >
      <Text display size={16} style={{ color: markColor(mark, c.accentText) }}>
        {mark}
      </Text>
      <Text size={13} numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

type SquareProps = {
  label: string;
  mark: Mark | '';
  /** Part of the row that won. */
  wins: boolean;
  playing: boolean;
  /**
   * Undefined when a press would be no move; the pressed colour is then left out as well.
   */
  onPress?: () => void;
  onLongPress: () => void;
};

function Square({ label, mark, wins, playing, onPress, onLongPress }: SquareProps) {
  const { c } = useTheme();
  // With reduced motion the mark appears at once instead of growing from 0.3 to full size in 220
  // ms.
  const still = useReduceMotion((s) => s.on);
  return (
    <MoveButton
      accessibilityLabel={label}
      playing={playing}
      onPress={onPress}
      onLongPress={onLongPress}
      style={({ pressed }) => [
        styles.square,
        wins
          ? { backgroundColor: c.accentSoft, boxShadow: `0 0 14px ${c.glow}` }
          : { backgroundColor: pressed && onPress ? c.surface2 : c.surface },
      ]}
    >
      {/* Always there, so that a new mark, mine or theirs, springs up in its square. */}
      <Animated.View
        style={[
          { opacity: mark ? 1 : 0, transform: [{ scale: mark ? 1 : 0.3 }] },
          {
            transitionProperty: ['opacity', 'transform'],
            transitionDuration: still ? 0 : 220,
            transitionTimingFunction: 'ease-out',
          },
        ]}
      >
        <Text display size={30} maxFontSizeMultiplier={1.4} style={{ color: markColor(mark, c.accentText) }}>
          {mark}
        </Text>
      </Animated.View>
    </MoveButton>
  );
}

const BLUE = '#3A7BD5';
/**
 * An empty square gets X's colour, which nobody sees, as it has no text and no opacity.
 */
const markColor = (mark: Mark | '', x: string) => (mark === 'O' ? BLUE : x);

const CELL = 64;
/**
 * The board's width is exactly three cells and two gaps, 3 × 64 + 2 × 6 = 204, so the nine squares
 * wrap after every third. A wider cell or gap has to go through these constants, or the rows break
 * elsewhere.
 */
const GAP = 6;

const styles = StyleSheet.create({
  seats: { flexDirection: 'row', gap: 8 },
  seat: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderWidth: 1.5,
    borderRadius: 12,
  },
  name: { flexShrink: 1 },
  board: { width: 3 * CELL + 2 * GAP, alignSelf: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  square: { width: CELL, height: CELL, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  status: { textAlign: 'center' },
});
