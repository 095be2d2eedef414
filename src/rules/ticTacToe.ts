export type Mark = 'X' | 'O';

export type TicTacToeGame = {
  kind: 'tictactoe';
  /** User ids. The O seat is free until somebody else makes its first move. */
  x: string;
  o: string | null;
  /** Nine squares, row by row. */
  board: (Mark | '')[];
  turn: Mark;
  winner: Mark | 'draw' | null;
  line: number[] | null;
};

const LINES = [
  [0, 1, 2],
  [3, 4, 5],
  [6, 7, 8],
  [0, 3, 6],
  [1, 4, 7],
  [2, 5, 8],
  [0, 4, 8],
  [2, 4, 6],
];

export const newTicTacToe = (x: string): TicTacToeGame => ({
  kind: 'tictactoe',
  x,
  o: null,
  board: Array(9).fill(''),
  turn: 'X',
  winner: null,
  line: null,
});

/** The game after the move, or what to tell a player whose move is refused. */
export function playTicTacToe(game: TicTacToeGame, userId: string, square: number): TicTacToeGame | string {
  if (game.winner) return 'This game is over.';
  if (!Number.isInteger(square) || square < 0 || square > 8) return 'Pick a square.';
  if (game.board[square]) return 'That square is taken.';

  const o = game.o ?? (userId === game.x ? null : userId);
  const mark = userId === game.x ? 'X' : userId === o ? 'O' : null;
  if (!mark) return 'Only the two players can move.';
  if (!o && game.turn === 'O') return 'Waiting for someone to play O.';
  if (mark !== game.turn) return 'Not your turn yet.';

  const board = game.board.map((held, i) => (i === square ? mark : held));
  const line = LINES.find((squares) => squares.every((i) => board[i] === mark)) ?? null;
  const winner = line ? mark : board.includes('') ? null : 'draw';
  return { ...game, o, board, turn: mark === 'X' ? 'O' : 'X', winner, line };
}
