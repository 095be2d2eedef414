import { useEffect } from 'react';
import { nativeModule } from './nativeModule';

const reasons = new Set<unknown>();

/**
 * A phone's screen goes dark when nobody touches it for a while, and what plays in the app stops with it. It stays on as
 * long as there is a reason for it, as whatever somebody watches or listens to.
 */
export function keepScreenOn(reason: unknown, on: boolean): void {
  if (on) reasons.add(reason);
  else reasons.delete(reason);
  nativeModule?.keepScreenOn(reasons.size > 0);
}

/** The same for as long as something is there to be watched. */
export function useScreenOn(on = true) {
  useEffect(() => {
    if (!on) return;
    const watching = {};
    keepScreenOn(watching, true);
    return () => keepScreenOn(watching, false);
  }, [on]);
}
