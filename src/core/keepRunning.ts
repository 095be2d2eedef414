import { useEffect } from 'react';
import type { StoreApi } from 'zustand';

let reasons = 0;

/**
 * Holds an update back, which restarts the app, for as long as something would be broken off or lost: an upload,
 * a typed text, a share sheet, the camera or a question of the system, behind which the app only seems to be left.
 * Returns the function that ends it, to be called once.
 */
export function keepRunning(): () => void {
  reasons++;
  return () => {
    reasons--;
  };
}

export const mayRestart = () => reasons === 0;

/** The same for as long as a screen shows something that isn't saved. */
export function useKeepRunning(on: boolean) {
  useEffect(() => (on ? keepRunning() : undefined), [on]);
}

/** The same for as long as something in a store would be lost. */
export function keepRunningWhile<State>(store: StoreApi<State>, holds: (state: State) => boolean): void {
  let end: (() => void) | undefined;
  store.subscribe((state) => {
    if (holds(state) === Boolean(end)) return;
    end?.();
    end = end ? undefined : keepRunning();
  });
}
