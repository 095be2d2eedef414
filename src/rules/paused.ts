/*
 * Reads a pause notice out of an unknown response body, or gives null if it isn't one.
 */
import { isObject } from './text';

/** The server's word that it is paused for maintenance. */
export type PausedNotice = { message: string; since: string | null };

export function pausedFrom(body: unknown): PausedNotice | null {
  if (!isObject(body) || body.error !== 'paused') return null;
  const { message, since } = body;
  // Trimming serves only this check; the message itself is passed on untrimmed.
  const usable = typeof message === 'string' && message.trim() !== '' && message.length <= 300;
  return {
    message: usable ? message : 'Quivel is paused for maintenance. Back soon.',
    since: typeof since === 'string' && since.length <= 40 ? since : null,
  };
}
