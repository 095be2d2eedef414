/**
 * Timers like those of the language. On a phone those stand still while the app is out of sight, where a call
 * has to go on: to find its way back when the network changes, for one.
 */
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
