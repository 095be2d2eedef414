import { readSecret, writeSecret } from './secureStore';

const KEY = 'session.ending';

/** A phone ends the app without a word. What is to be done then is left to the next start. */
export const onAppEnd = (_listener: () => void): void => {};

export const readLastWords = (): Promise<string | null> => readSecret(KEY);
export const leaveLastWords = (words: string | null): Promise<void> => writeSecret(KEY, words);
