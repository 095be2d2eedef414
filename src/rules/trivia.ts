export const TRIVIA_COUNT = 5;

/** `answer` is the place of the right choice, -1 while it's hidden. */
export type TriviaQuestion = { q: string; choices: string[]; category: string; answer: number };

/** `choice` is -1 while it's hidden. */
export type TriviaPick = { userId: string; question: number; choice: number };

export type TriviaGame = {
  kind: 'trivia';
  questions: TriviaQuestion[];
  /** The open question; those before it are revealed. */
  current: number;
  picks: TriviaPick[];
  host: string;
  over: boolean;
};

export const newTrivia = (host: string, questions: TriviaQuestion[]): TriviaGame => ({
  kind: 'trivia',
  questions: questions.map(({ q, choices, category, answer }) => ({ q, choices, category, answer })),
  current: 0,
  picks: [],
  host,
  over: false,
});

/** The game after the answer, or what to tell a player whose answer is refused. */
export function pickTrivia(
  game: TriviaGame,
  userId: string,
  question: number,
  choice: number,
): TriviaGame | string {
  if (game.over) return 'This game is over.';
  if (question !== game.current) return 'That question is finished.';
  const choices = game.questions[question]?.choices.length ?? 0;
  if (!Number.isInteger(choice) || choice < 0 || choice >= choices) return 'Pick an answer.';
  if (game.picks.some((pick) => pick.userId === userId && pick.question === question))
    return 'You already answered.';
  return { ...game, picks: [...game.picks, { userId, question, choice }] };
}

/** Shows the open question's answer and opens the next. */
export function revealTrivia(game: TriviaGame): TriviaGame {
  if (game.over) return game;
  const current = game.current + 1;
  return { ...game, current, over: current >= game.questions.length };
}

/** Right answers by user id, for everybody who answered at all. */
export function triviaScores({ questions, picks }: Pick<TriviaGame, 'questions' | 'picks'>) {
  const scores: Record<string, number> = {};
  for (const { userId, question, choice } of picks) {
    const right = choice >= 0 && questions[question]?.answer === choice;
    scores[userId] = (scores[userId] ?? 0) + (right ? 1 : 0);
  }
  return scores;
}

/** Who answered the open question is public, what they chose isn't. */
export const publicTrivia = (game: TriviaGame): TriviaGame => ({
  ...game,
  questions: game.questions.map((question, i) => (i < game.current ? question : { ...question, answer: -1 })),
  picks: game.picks.map((pick) => (pick.question < game.current ? pick : { ...pick, choice: -1 })),
});
