import { pendingQuestion } from '../pending';

type Options = {
  placeholder?: string;
  /** What stands there to begin with. */
  initial?: string;
  /** An empty text is an answer, too. */
  allowEmpty?: boolean;
  /** How long it may get. */
  max?: number;
  /** What the answer is for. Until that works, the question stays, and with it what was typed. */
  use?: (text: string) => boolean | Promise<boolean>;
};

export type TextPrompt = Options & { title: string; secure: boolean };

const [useAskText, prompt] = pendingQuestion<TextPrompt, string | null>(null, { keeps: true });

export { useAskText };

/** Asks for a short text: null when it is cancelled. */
export const askText = (title: string, options: Options = {}) => prompt({ title, secure: false, ...options });

/** Spaces belong to a password. */
export const askPassword = (use?: Options['use']) =>
  prompt({ title: 'Your Quivel password, to confirm', placeholder: 'Password', secure: true, use });

export type AskedText = NonNullable<ReturnType<typeof useAskText.getState>['pending']>;

/** Answers with what was typed. */
export async function submitText({ question, answer }: AskedText, typed: string): Promise<void> {
  const { secure, allowEmpty, use } = question;
  const text = secure ? typed : typed.trim();
  if (text === '' && !allowEmpty) answer(null);
  else if (!use || (await use(text))) answer(text);
}
