import { inForeground, untilForeground } from '@/platform/foreground';
import { readSecret, writeSecret } from '@/platform/secureStore';
import { wait } from './wait';

const FAILED_READ_WAIT_MS = 500;

/** What stays on the phone between runs. Nothing here ever throws: a lost value isn't worth a crash. */
export const secure = {
  async read(key: string): Promise<{ value: string | null; failed: boolean }> {
    try {
      return { value: await readSecret(key), failed: false };
    } catch {
      return { value: null, failed: true };
    }
  },

  get: async (key: string): Promise<string | null> => (await secure.read(key)).value,

  async set(key: string, value: string | null): Promise<void> {
    try {
      await writeSecret(key, value);
    } catch {
      // The value in memory goes on without it.
    }
  },
};

const preferenceKey = (name: string) => `pref.${name}`;

export const prefs = {
  async get<T>(name: string, fallback: T): Promise<T> {
    let stored = await secure.read(preferenceKey(name));
    if (stored.failed) {
      // The keystore is locked while the phone is: it opens when the app is in front again.
      await (inForeground() ? wait(FAILED_READ_WAIT_MS) : untilForeground());
      stored = await secure.read(preferenceKey(name));
    }
    if (stored.value === null) return fallback;
    try {
      return JSON.parse(stored.value);
    } catch {
      return fallback;
    }
  },

  /** Without a value the preference is deleted. */
  set: (name: string, value?: unknown): Promise<void> =>
    secure.set(preferenceKey(name), value === undefined ? null : JSON.stringify(value)),
};
