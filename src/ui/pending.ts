import { create } from 'zustand';
import { listeners } from '@/core/listeners';
import { onSignOut } from '@/core/session';

const ended = listeners<[]>();

/** Whoever waits for an answer gets none. */
export const endQuestions = ended.tell;
onSignOut(endQuestions);

type Pending<Question, Answer> = { question: Question; answer: (answer: Answer) => void };

/**
 * A question that some host draws and somebody awaits, one at a time. A newer one takes its place, and who asked the
 * older one gets `none`.
 */
export function pendingQuestion<Question, Answer>(none: Answer) {
  type Held = Pending<Question, Answer> | null;
  const usePending = create<{ pending: Held }>()(() => ({ pending: null as Held }));
  const ask = (question: Question) =>
    new Promise<Answer>((resolve) => {
      const older = usePending.getState().pending;
      const pending: Held = {
        question,
        answer: (answer) => {
          usePending.setState((s) => (s.pending === pending ? { pending: null } : s));
          resolve(answer);
        },
      };
      usePending.setState({ pending });
      older?.answer(none);
    });
  ended.add(() => usePending.getState().pending?.answer(none));
  return [usePending, ask] as const;
}
