import { useCallback, useSyncExternalStore } from 'react';
import type { StoreState } from './slice';
import { onDraw, useStore } from './store';

/**
 * Works out a text or a number from one part of the store, such as a name from all people. It's worked out again only
 * when that part has changed, and whoever shows it is drawn again only when the outcome is another one.
 */
export function useWorkedOut<Part extends keyof StoreState, Outcome extends string | number>(
  part: Part,
  work: (value: StoreState[Part]) => Outcome,
): Outcome {
  const listen = useCallback(
    (tell: () => void) =>
      onDraw((now, before) => {
        if (now[part] !== before[part]) tell();
      }),
    [part],
  );
  return useSyncExternalStore(listen, () => work(useStore.getState()[part]));
}
