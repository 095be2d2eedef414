import { untilForeground } from '@/platform/foreground';
import { onSignOut } from './session';

const DELAYS_MS = [1500, 4000, 10_000, 20_000];
const LAST_DELAY_MS = 30_000;

/**
 * Does something again that failed, each time a little later, as long as somebody is signed in and has the app in front.
 * What it returns is told after each try whether that worked.
 */
export function retrying(work: () => unknown): (worked: boolean) => void {
  let failures = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function stop() {
    clearTimeout(timer);
    timer = undefined;
    failures = 0;
  }
  onSignOut(stop);

  return (worked) => {
    if (worked) return stop();
    // Others may have asked, too, and failed: the next try stays due when it was.
    if (timer) return;
    const mine = setTimeout(async () => {
      await untilForeground();
      if (timer !== mine) return;
      timer = undefined;
      work();
    }, DELAYS_MS[failures] ?? LAST_DELAY_MS);
    timer = mine;
    failures += 1;
  };
}
