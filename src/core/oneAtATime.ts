import { sameSession } from './late';
import { retrying } from './retrying';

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

/**
 * The same for what has to be right as long as somebody is signed in. Whoever asks says that it's out of date, and so it
 * stays until an answer came: after a failure it's asked for again, by itself.
 */
export function keptFresh(fetch: (current: () => boolean) => Promise<boolean>): () => Promise<boolean> {
  const ask = oneAtATime(async (current) => {
    const worked = await fetch(current).catch(() => false);
    if (current()) retry(worked);
    return worked;
  });
  const retry = retrying(ask);
  return ask;
}
