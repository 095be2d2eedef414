/** Tells that the page goes. One that the browser keeps for the way back doesn't. */
export const onAppEnd = (listener: () => void): void =>
  window.addEventListener('pagehide', ({ persisted }) => persisted || listener());

/** It says them itself, and other tabs would read what one leaves. */
export const readLastWords = async (): Promise<string | null> => null;
export const leaveLastWords = async (_words: string | null): Promise<void> => {};
