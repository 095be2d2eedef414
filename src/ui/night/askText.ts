import { create } from 'zustand';

export type TextPrompt = {
  id: number;
  title: string;
  placeholder: string;
  initial: string;
  /** An empty text is an answer too, and not the same as none. */
  allowEmpty: boolean;
  /** Asks for a password. */
  secure: boolean;
  settle: (answer: string | null) => void;
};

export const useAskText = create<{ ask: TextPrompt | null }>()(() => ({ ask: null }));

let lastId = 0;

/** A prompt that is replaced by a newer one was not answered. */
function prompt(ask: Omit<TextPrompt, 'id' | 'settle'>): Promise<string | null> {
  return new Promise((settle) => {
    const replaced = useAskText.getState().ask;
    useAskText.setState({ ask: { ...ask, id: ++lastId, settle } });
    replaced?.settle(null);
  });
}

/** Asks for a short text: null when it is cancelled. */
export const askText = (title: string, placeholder = '', initial = '', allowEmpty = false) =>
  prompt({ title, placeholder, initial, allowEmpty, secure: false });

export const askPassword = (title = 'Your Quivel password, to confirm') =>
  prompt({ title, placeholder: 'Password', initial: '', allowEmpty: false, secure: true });

export function answerAsk(ask: TextPrompt, typed: string | null) {
  if (useAskText.getState().ask !== ask) return;
  useAskText.setState({ ask: null });
  ask.settle(typed === null ? null : answerOf(ask, typed));
}

/** Spaces belong to a password. */
function answerOf({ secure, allowEmpty }: TextPrompt, typed: string) {
  const text = secure ? typed : typed.trim();
  return text === '' && !allowEmpty ? null : text;
}
