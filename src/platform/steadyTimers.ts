import { nativeModule } from './nativeModule';

/** Timers that run on `wait`, like those of the language. */
export function steadyTimers(wait: (ms: number) => Promise<void>) {
  const running = new Set<number>();
  let last = 0;

  const start =
    (repeats: boolean) =>
    (run: () => void, ms = 0) => {
      const id = ++last;
      running.add(id);
      const next = async () => {
        await wait(ms);
        if (!running.has(id)) return;
        if (repeats) next();
        else running.delete(id);
        run();
      };
      next();
      return id;
    };
  const stop = (id?: number) => {
    if (id !== undefined) running.delete(id);
  };
  return { setTimeout: start(false), setInterval: start(true), clearTimeout: stop, clearInterval: stop };
}

const wait = nativeModule?.wait;

/**
 * A phone stops the language's timers while the app is out of sight. These go on: a call has to find its way back
 * when the network changes, and the connection ends soon after the app is left.
 */
export const timers = wait
  ? steadyTimers(wait)
  : {
      setTimeout: (run: () => void, ms?: number) => setTimeout(run, ms),
      setInterval: (run: () => void, ms?: number) => setInterval(run, ms),
      clearTimeout: (id?: number) => clearTimeout(id),
      clearInterval: (id?: number) => clearInterval(id),
    };
