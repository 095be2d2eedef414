import { useRef, useState } from 'react';

/** One call at a time: pressing Return again while it runs must not sign in twice or use a code up twice. */
export function useBusy() {
  const [busy, setBusy] = useState(false);
  const running = useRef(false);

  async function run<T>(call: () => Promise<T>): Promise<T | null> {
    if (running.current) return null;
    running.current = true;
    setBusy(true);
    const result = await call();
    running.current = false;
    setBusy(false);
    return result;
  }
  return { busy, run };
}
