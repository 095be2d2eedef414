/*
 * Checks what the poll and game cards show, and which presses become moves, by drawing whole cards
 * in a made-up group chat. `draw` sets up the surroundings and picks the card, and returns a
 * function that draws the same card again with another message. Names come from the people store,
 * which is filled before each test. `playMove` is replaced, so a move ends at the mock, where the
 * test can look at it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { Message, Poll } from '@/core/records';
import { playMove } from '@/core/stores/changeMessage';
import { rememberPeople } from '@/core/stores/people';
import type { ChatGame, TriviaGame } from '@/rules';
import { newTicTacToe, type TicTacToeGame } from '@/rules/ticTacToe';
import { newWordGuess } from '@/rules/wordGuess';
import { message, person } from '../../../test/records';
import { type Surroundings, SurroundingsContext } from '../surroundings';
import { GameCard } from './GameCard';
import { PollCard } from './PollCard';

// The rest of the module stays real. The mock resolves to `ok: true`, so a card treats its move as
// accepted.
jest.mock('@/core/stores/changeMessage', () => ({
  ...jest.requireActual('@/core/stores/changeMessage'),
  playMove: jest.fn(async () => ({ ok: true })),
}));

const nothing = () => {};
/**
 * Ids that aren't here, such as the voter "x" below, are shown as "Someone".
 */
const people = [person('maya', 'Maya Lind'), person('theo', 'Theo Marchetti'), person('ines', 'Inês')];

beforeEach(() => rememberPeople(people));

/** Draws what stands in a message of a group. */
function draw(about: Partial<Message>, more: Partial<Surroundings> = {}) {
  // The viewer is maya unless `more` says otherwise; it's spread last so that it wins.
  const surroundings: Surroundings = {
    meId: 'maya',
    isGroup: true,
    members: people,
    canAct: true,
    onLongPress: nothing,
    onReact: nothing,
    onQuotePress: nothing,
    onRetry: nothing,
    onOpenPhoto: nothing,
    ...more,
  };
  // Chosen once for each `draw`, so drawing again keeps the same component mounted, and its state
  // with it.
  const Card = about.poll ? PollCard : GameCard;
  const card = (changed: Partial<Message>) => {
    const sent = message(changed);
    return (
      <SurroundingsContext value={surroundings}>
        <Card message={sent} mine={sent.senderId === surroundings.meId} onLongPress={nothing} />
      </SurroundingsContext>
    );
  };
  // What's passed to the returned function replaces `about` as a whole; the two aren't merged.
  const { rerender } = render(card(about));
  return (changed: Partial<Message>) => rerender(card(changed));
}

/**
 * Each string lists one option's voters: "maya theo" is two votes. The empty string is handled
 * apart, because splitting it would give one voter with an empty id.
 */
const poll = (votes: string[], more: Partial<Poll> = {}): Poll => ({
  question: 'Where to?',
  options: votes.map((names, at) => ({ text: `Place ${at}`, votes: names ? names.split(' ') : [] })),
  multi: false,
  closedAt: null,
  ...more,
});

// In the second case three people cast four votes, two for each place. The share is 2 of 3 voters,
// 67%, where 2 of 4 votes would be 50%, and the count says 3.
test.each<[string, Poll, string[]]>([
  ['nobody has voted', poll(['', '']), ['Pick one', 'No votes yet']],
  [
    'shares are of voters, not of votes',
    poll(['maya theo', 'theo ines'], { multi: true }),
    ['Pick any', '67%', '67%', '3 votes · You, Theo, Inês'],
  ],
  ['it is over', poll(['x', ''], { closedAt: '2030-05-01T10:00:00Z' }), ['Closed', '1 vote · Someone']],
])('a poll tells how it stands: %s', (_, poll, texts) => {
  draw({ poll });
  for (const text of texts) {
    // A text listed twice, as "67%" is, has to be on screen exactly twice.
    expect(screen.getAllByText(text)).toHaveLength(texts.filter((other) => other === text).length);
  }
});

const started = newTicTacToe('theo');
/**
 * X has moved and nobody holds O yet, so anybody but theo may take the seat.
 */
const moved: TicTacToeGame = { ...started, board: ['X', '', '', '', '', '', '', '', ''], turn: 'O' };
const taken: TicTacToeGame = { ...moved, o: 'ines' };
/**
 * The board has no full row, but the card goes by `winner` and `line` and doesn't work them out
 * from the marks.
 */
const won: TicTacToeGame = { ...taken, winner: 'X', line: [0, 1, 2] };

test.each<[string, TicTacToeGame, string, boolean]>([
  ['theo', started, 'Your turn', true],
  ['maya', started, "Theo's turn", false],
  ['theo', moved, 'Waiting for someone to play O', false],
  ['maya', moved, 'Make a move to play O', true],
  ['maya', taken, "Inês's turn", false],
  ['ines', taken, 'Your turn', true],
  ['theo', won, 'You win! 🎉', false],
  ['ines', won, 'Theo wins! 🎉', false],
  ['ines', { ...won, winner: 'draw', line: null }, "It's a draw!", false],
])('%s sees whose turn it is, and may move only then', (meId, game, status, mayMove) => {
  draw({ game }, { meId });
  expect(screen.getByText(status)).toBeTruthy();
  // Square 2 is empty in all of these games, so only the turn, the seat or the end of the game can
  // disable it. A missing state counts as enabled.
  expect(screen.getByLabelText('Square 2, empty').props.accessibilityState?.disabled ?? false).toBe(!mayMove);
});

test('a guess takes five letters, whatever is typed', () => {
  draw({ game: newWordGuess() });
  const field = screen.getByLabelText('Your five-letter guess');
  fireEvent.changeText(field, 'cr-4anEd');
  expect(field.props.value).toBe('CRANE');
});

const question = { q: 'Why?', choices: ['So', 'Because'], category: 'Life', answer: 1 };
/**
 * With one question and `current` at 1, the quiz is past its end and shows scores. The argument
 * maps each person to their choice for question 0, where 1 is right.
 */
const quiz = (choices: Record<string, number>): TriviaGame => ({
  kind: 'trivia',
  questions: [question],
  current: 1,
  picks: Object.entries(choices).map(([userId, choice]) => ({ userId, question: 0, choice })),
  host: 'theo',
  over: true,
});

test('an answer that comes as the host goes on is not one to the next question', async () => {
  // Set before the card is drawn, so that its waiting can be moved on by hand below.
  jest.useFakeTimers();
  const game = {
    ...quiz({}),
    questions: [question, { ...question, q: 'When?', choices: ['Now', 'Later'] }],
    over: false,
  };
  // The card starts at question 0 and then goes on to question 1, as when the host reveals the
  // answer. A press right after that is ignored; the same press 500 ms later counts.
  const change = draw({ game: { ...game, current: 0 } });
  change({ game });
  fireEvent.press(screen.getByText('Now'));
  expect(playMove).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(500));
  // The async `act` lets the promise of the move settle before the check.
  await act(async () => fireEvent.press(screen.getByText('Now')));
  expect(playMove).toHaveBeenCalledWith(expect.anything(), { question: 1, choice: 0 });
});

// The last column is a text that must not be there, or empty for none. Maya has a "You" row after
// a wrong answer, but none when she gave no answer. Theo, with 0 right, is listed without a crown.
test.each<[string, ChatGame, string[], string]>([
  ['two who share the lead', quiz({ theo: 1, ines: 1, maya: 0 }), ['Theo 👑', 'Inês 👑', 'You'], ''],
  ['nobody who knew it', quiz({ theo: 0 }), ['Theo'], 'You'],
  ['a word nobody found', { ...newWordGuess(), over: true }, ['Out of guesses. The word was ….'], 'Guess'],
  ['a game of the future', { kind: 'chess' } as unknown as ChatGame, ['Game', '🎲 started chess'], ''],
])('a game shows %s', (_, game, texts, missing) => {
  // The body matters to the unknown kind, whose card is expected to show the part before the dash.
  draw({ game, body: '🎲 started chess — play it in the newest Quivel' });
  for (const text of texts) expect(screen.getByText(text)).toBeTruthy();
  if (missing) expect(screen.queryByText(missing)).toBeNull();
});
