const PREFIX = 'unsent.';

/** What is kept, by name. All tabs of a browser share it. */
export const textNames = (): string[] =>
  Object.keys(localStorage).flatMap((key) => (key.startsWith(PREFIX) ? key.slice(PREFIX.length) : []));

export const readText = (name: string): string | null => localStorage.getItem(PREFIX + name);

export const writeText = (name: string, text: string): void => localStorage.setItem(PREFIX + name, text);

export const removeText = (name: string): void => localStorage.removeItem(PREFIX + name);
