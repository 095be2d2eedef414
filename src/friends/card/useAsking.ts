import { useState } from 'react';
import type { ApiResult } from '@/core/http';
import { refreshFriends } from '@/core/stores/refresh';
import { inform } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';

export type Asking = ReturnType<typeof useAsking>;

/**
 * What the server is asked about a person, one thing at a time: until it's answered, and the lists of friends are
 * here, further taps do nothing.
 */
export function useAsking() {
  const { busy, run } = useBusy();
  const [pressed, setPressed] = useState<string>();

  /** `label` is that of the button, which shows that it works on it. */
  const ask = (label: string, call: () => Promise<ApiResult>, failure: string) =>
    run(async () => {
      setPressed(label);
      const result = await call();
      if (!result.ok) inform(failure, result.message);
      // An answer can be lost though the change was made.
      await refreshFriends();
    });

  return { busy, run, ask, pressed: busy ? pressed : undefined };
}
