import { type RefObject, useState } from 'react';

export type Scrolling = { getState: () => { scroll: number } };

/** Whoever has scrolled less looks at the top. */
const SCROLLED = 72;

/**
 * For the `maintainVisibleContentPosition` of a list whose rows come and go by themselves: further down, those in view
 * stay where they are. A row that changes its place needs another key there, or the list goes with it.
 */
export function useHeldPlace(list: RefObject<Scrolling | null>) {
  const [held] = useState(() => ({
    data: true,
    // What has risen to the top, or its heading, isn't what the others are held to.
    shouldRestorePosition: (_row: unknown, index: number) =>
      index > 1 && (list.current?.getState().scroll ?? 0) > SCROLLED,
  }));
  return held;
}
