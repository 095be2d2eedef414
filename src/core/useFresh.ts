import { useEffect, useState } from 'react';
import { onForegroundChange } from '@/platform/foreground';
import { onLive } from './live/bus';

/**
 * Asks when a screen opens, when another device of mine changes something, whenever the connection is back, and when the
 * app comes to the front. True while the newest asking has failed.
 */
export function useFresh(ask: () => Promise<unknown>): boolean {
  const [failed, setFailed] = useState(false);
  useEffect(() => {
    let isOpen = true;
    const refresh = async () => {
      const worked = await ask();
      if (isOpen) setFailed(worked === false);
    };
    refresh();
    const stops = [
      onLive((kind) => {
        if (kind === 'connected' || kind === 'account:changed') refresh();
      }),
      onForegroundChange((front) => {
        if (front) refresh();
      }),
    ];
    return () => {
      isOpen = false;
      for (const stop of stops) stop();
    };
  }, [ask]);
  return failed;
}
