import { create } from 'zustand';
import { listeners } from '@/core/listeners';
import { onSignOut } from '@/core/session';

const ended = listeners<[]>();

/** Whoever waits for an answer gets none. */
export const endQuestions = ended.tell;
onSignOut(endQuestions);

export type Pending<Question, Answer> = {
  id: number;
  question: Question;
  answer: (answer: Answer) => void;
};

let lastId = 0;

/**
 * A question that some host draws and somebody awaits. A newer one takes its place, and who asked the older one gets
 * `none`. With `keeps`, the older ones wait beneath, with what was written there: `AllAsked` draws them.
 */
export function pendingQuestion<Question, Answer>(none: Answer, { keeps = false } = {}) {
  type Held = Pending<Question, Answer>;
  type State = { pending: Held | null; waiting: Held[] };
  const useAsked = create<State>()(() => ({ pending: null, waiting: [] }));
  const ask = (question: Question) =>
    new Promise<Answer>((resolve) => {
      const { pending: older, waiting } = useAsked.getState();
      const pending: Held = {
        id: ++lastId,
        question,
        answer: (answer) => {
          const { pending: newest, waiting: others } = useAsked.getState();
          const left = [...others, newest].filter((asked) => asked !== null && asked !== pending) as Held[];
          useAsked.setState({ pending: left.at(-1) ?? null, waiting: left.slice(0, -1) });
          resolve(answer);
        },
      };
      useAsked.setState({ pending, waiting: older && keeps ? [...waiting, older] : [] });
      if (!keeps) older?.answer(none);
    });
  ended.add(() => {
    const { pending, waiting } = useAsked.getState();
    for (const asked of [...waiting, pending]) asked?.answer(none);
  });
  return [useAsked, ask] as const;
}
