import { useRef, useState } from 'react';
import { useShownBusy } from '@/core/patience';
import { cxSay } from '@/core/stores/constellations';
import { useIsThere } from './useIsThere';

/**
 * One call at a time: pressing Return again while it runs must not sign in twice or use a code up twice. Null when
 * there is nothing to do with the answer, because another call runs or the form was left meanwhile.
 */
export function useBusy() {
  const [busy, setBusy] = useState(false);
  const running = useRef(false);
  const isThere = useIsThere();
  useShownBusy(busy);

  async function run<T>(call: () => Promise<T>): Promise<T | null> {
    if (running.current) return null;
    running.current = true;
    setBusy(true);
    // Why the last try was refused.
    cxSay(null);
    const result = await call();
    running.current = false;
    setBusy(false);
    return isThere() ? result : null;
  }
  return { busy, run };
}
