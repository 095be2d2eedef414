import type { CallRoom } from './room';

/**
 * The way through one call, from the tap on its button until it ends here. Whatever comes back from waiting looks
 * whether its visit still stands: the user may have hung up, and be in the next call.
 */
export type Visit = {
  room: CallRoom | null;
  /** Ends the tone that says that it rings for others. */
  stopTone: (() => void) | null;
  /** The call is mine, and nobody has come yet. */
  isWaiting: boolean;
  /** The room was lost, and is joined again. */
  isReturning: boolean;
  /** Who left last had lost their network: they haven't hung up. */
  isBroken: boolean;
  /** Nobody was asked for the microphone yet: I came to listen. */
  listens: boolean;
};

let current: Visit | null = null;

export const currentVisit = (): Visit | null => current;

export function beginVisit(listens = false): Visit {
  current = { room: null, stopTone: null, isWaiting: false, isReturning: false, isBroken: false, listens };
  return current;
}

export function stopRinging(visit: Visit): void {
  visit.stopTone?.();
  visit.stopTone = null;
}

export function endVisit(): void {
  const last = current;
  current = null;
  if (!last) return;
  stopRinging(last);
  last.room?.leave();
}
