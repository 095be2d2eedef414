import { isMuted } from '@/rules';

/** A difference up to here may be the way of an answer, and lets no clock jump. */
const CLOSE_MS = 5000;

let ahead = 0;

/** Every answer says when the server gave it. */
export function noteServerTime(date: string | null): void {
  const time = Date.parse(date ?? '');
  if (Math.abs(time - serverNow()) > CLOSE_MS) ahead = time - Date.now();
}

/**
 * The time by the server's clock. What it tells, as until when a call rings, is compared with this one: this device's own
 * may be wrong by hours.
 */
export const serverNow = (): number => Date.now() + ahead;

export const isMutedNow = (place: Parameters<typeof isMuted>[0]): boolean => isMuted(place, serverNow());
