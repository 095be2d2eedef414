import { pendingQuestion } from '../pending';

export type TextPrompt = {
  title: string;
  placeholder: string;
  initial: string;
  /** How long it may get. */
  max?: number;
  /** Asks for a password. */
  secure: boolean;
};

const [useAskText, prompt] = pendingQuestion<TextPrompt, string | null>(null);

export { useAskText };

/** Asks for a short text: null when it is cancelled. With `allowEmpty`, an empty text is an answer too. */
export const askText = async (
  title: string,
  placeholder = '',
  initial = '',
  allowEmpty = false,
  max?: number,
) => {
  const typed = await prompt({ title, placeholder, initial, max, secure: false });
  const text = typed?.trim() ?? null;
  return text === '' && !allowEmpty ? null : text;
};

/** Spaces belong to a password. */
export const askPassword = async (title = 'Your Quivel password, to confirm') =>
  (await prompt({ title, placeholder: 'Password', initial: '', secure: true })) || null;
