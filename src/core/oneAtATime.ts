import { sameSession } from './late';

type Run = { current: () => boolean; done: Promise<boolean>; next: Promise<boolean> | null };

/**
 * Fetches one list, never twice at a time. Asked while it runs, it runs once more afterwards, because what it
 * is fetching may be older than the reason for asking; everybody who asked meanwhile gets that later answer.
 * `fetch` answers whether it worked, and drops what it got when `current()` says that the user is gone.
 */
export function oneAtATime(fetch: (current: () => boolean) => Promise<boolean>): () => Promise<boolean> {
  let running: Run | null = null;

  function start(): Promise<boolean> {
    const run: Run = { current: sameSession(), done: Promise.resolve(false), next: null };
    running = run;
    run.done = fetch(run.current)
      .catch(() => false)
      .finally(() => {
        if (running === run && !run.next) running = null;
      });
    return run.done;
  }

  return () => {
    const run = running;
    if (!run?.current()) return start();
    run.next ??= run.done.then(() => (run.current() ? start() : false));
    return run.next;
  };
}
