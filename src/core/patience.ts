import { useEffect } from 'react';
import { create } from 'zustand';
import { onSignOut } from './session';

/**
 * On a slow line, a press seems to have missed until its answer comes, and people press again. So whoever has waited for
 * a moment is told "One moment…", unless something on screen shows already that it was heard: every call that changes
 * something is told of by itself, but those in `untold`, and none while a control says that it's busy (`useShownBusy`).
 */

const SOON_MS = 200;
/** A phone that was busy drawing meanwhile may hold the answer already. */
const HEARING_MS = 50;
/** What was told stands long enough to be read. */
const READ_MS = 600;

export const usePatience = create<{ waiting: number }>()(() => ({ waiting: 0 }));

const count = (one: number) =>
  usePatience.setState(({ waiting }) => ({ waiting: Math.max(0, waiting + one) }));

// Whoever signs in next has asked for nothing yet.
onSignOut(() => usePatience.setState({ waiting: 0 }));

let isUntold = false;
let shownBusy = 0;

/** For calls that show at once, or that nobody has pressed anything for. */
export function untold<Answer>(call: () => Answer): Answer {
  const before = isUntold;
  isUntold = true;
  try {
    return call();
  } finally {
    isUntold = before;
  }
}

/** For a control that shows that it's busy. */
export function useShownBusy(isBusy: boolean): void {
  useEffect(() => {
    if (!isBusy) return;
    shownBusy += 1;
    return () => {
      shownBusy -= 1;
    };
  }, [isBusy]);
}

/** Tells of the wait for an answer, if it takes long. */
export async function tellOfWait(answer: Promise<unknown>): Promise<void> {
  if (isUntold) return;
  let toldAt: number | undefined;
  function tell() {
    if (shownBusy > 0) return;
    toldAt = Date.now();
    count(1);
  }
  let timer = setTimeout(() => {
    timer = setTimeout(tell, HEARING_MS);
  }, SOON_MS);
  await answer;
  clearTimeout(timer);
  if (toldAt !== undefined) setTimeout(count, toldAt + READ_MS - Date.now(), -1);
}
