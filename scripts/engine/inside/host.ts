/** What the engine's host offers: see host.cpp and v8.mjs. */
type Host = {
  isHermes: boolean;
  now: () => number;
  /** CPU time of this thread, without that of whoever only looks at the app. */
  cpu: () => number;
  send: (head: string, body?: string) => void;
  ask: (head: string, body?: string) => string;
  hear: (head: string, body: string) => Promise<void>;
  startTimer: (work: () => void, ms?: number) => number;
  stopTimer: (id: number) => void;
  queueMicrotask: (work: () => void) => void;
  aside: <T>(look: () => T) => T;
  spent: () => [total: number, longest: number, tasks: number];
  run: (path: string) => void;
  startProfile: (hertz: number) => void;
  endProfile: (path: string) => void;
};

export const host = (globalThis as unknown as { host: Host }).host;

type Hear = (message: never, body: string) => unknown;
const hearing: Record<string, Hear> = {};

host.hear = async (head, body) => {
  const message = JSON.parse(head);
  try {
    await hearing[message.kind]?.(message as never, body);
  } catch (error) {
    tell('error', {}, (error as Error).stack);
  }
};

/** What is done when the parent sends a message of that kind. */
export function on<T>(kind: string, hear: (message: T, body: string) => unknown) {
  hearing[kind] = hear as Hear;
}

export const tell = (kind: string, message: object = {}, body = '') =>
  host.send(JSON.stringify({ ...message, kind }), body);

export const ask = (kind: string, message: object = {}, body = ''): string =>
  host.ask(JSON.stringify({ ...message, kind }), body);
