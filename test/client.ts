import type { SessionUser } from '@/core/records';
import { wait } from '@/core/wait';
import { type Options, startService } from '../service/service';
import { control } from './control';

type Client = typeof import('./modules') & { setFront: (front: boolean) => void };

/**
 * A whole client without its screens, as on a phone of its own: fresh modules that talk to `address`. Only
 * whether the app is in front is played, because nothing in a test run can hide a window. `texts` are the phone's own
 * files: given to the next client, they are what an app finds that ended and started again.
 */
export function openClient(address: string, texts = new Map<string, string>()): Client {
  let front = true;
  const listeners = new Set<(front: boolean) => void>();
  const foreground = {
    inForeground: () => front,
    onForegroundChange(listener: (front: boolean) => void) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    untilForeground: () =>
      new Promise<void>((resolve) => {
        if (front) return resolve();
        const stop = foreground.onForegroundChange(() => {
          stop();
          resolve();
        });
      }),
  };
  Object.assign(globalThis, { location: { origin: address } });
  const client = {
    setFront(now: boolean) {
      front = now;
      for (const listener of [...listeners]) listener(now);
    },
  } as Client;
  jest.isolateModules(() => {
    jest.doMock('@/platform/foreground', () => foreground);
    jest.doMock('@/platform/keptTexts', () => ({
      textNames: () => [...texts.keys()],
      readText: (name: string) => texts.get(name),
      writeText: (name: string, text: string) => texts.set(name, text),
      removeText: (name: string) => texts.delete(name),
    }));
    Object.assign(client, require('./modules'));
  });
  return client;
}

type Session = { token: string; user: SessionUser };
type Asked = {
  user: string;
  /** "EVENT" for what came over a socket. */
  method: string;
  path: string;
  query: object;
  headers: Record<string, string>;
  body: unknown;
};

/** A local service for the tests of one file, and the ways to steer it: see its controls. */
export function localService(options: Options = {}) {
  let service: Awaited<ReturnType<typeof startService>>;
  const leaving: (() => Promise<void>)[] = [];
  beforeAll(async () => {
    service = await startService({ controls: true, ...options });
  });
  afterEach(async () => {
    for (const leave of leaving.splice(0)) await leave();
  });
  afterAll(() => service.close());

  const steer = <T = null>(name: string, body?: object) => control<T>(service.address, name, body);
  const sessionOf = (username: string) => steer<Session>('session', { username });

  return {
    address: () => service.address,
    /** What the service holds. */
    state: () => service.state,
    steer,
    sessionOf,

    /** A client in which somebody is signed in, until the test ends. `through` another address, it reaches us too. */
    async signIn(username: string, through = ''): Promise<Client> {
      const client = openClient(through || service.address);
      const { token, user } = await sessionOf(username);
      await client.startSession(token, user, false);
      leaving.push(() => client.endSessionLocally());
      return client;
    },

    /** From here on, notes what the service is asked: `const asked = await calls()`, then `await asked()`. */
    async calls() {
      const { next } = await steer<{ next: number }>('log');
      return async () => (await steer<{ entries: Asked[] }>(`log?since=${next}`)).entries;
    },
  };
}

const LOOK_EVERY_MS = 10;

/**
 * Waits until the check no longer fails. Only its pauses count as time: on a busy machine they take longer, as does what is
 * waited for.
 */
export async function eventually(check: () => void | Promise<void>, timeoutMs = 5000): Promise<void> {
  for (let left = timeoutMs; ; left -= LOOK_EVERY_MS) {
    try {
      return await check();
    } catch (error) {
      if (left <= 0) throw error;
      await wait(LOOK_EVERY_MS);
    }
  }
}
