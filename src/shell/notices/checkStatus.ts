/*
 * Asks the server for its status, with a time limit, and sorts the reply into running again, still
 * paused or no usable answer.
 */
import { send } from '@/core/http';
import { isObject } from '@/rules';

const TIMEOUT_MS = 8000;

type Status = { back: true } | { back: false; message?: string; since: string | null };

/** Asks whether the service runs again. Null when it gave no answer. */
export async function checkStatus(): Promise<Status | null> {
  const reply = await send('GET', '/status', {}, undefined, TIMEOUT_MS);
  if (!reply || reply.status < 200 || reply.status > 299 || reply.json === null) return null;
  // Only an explicit `paused: false` means back: {} reads as still paused, without a message.
  const { paused, message, since } = isObject(reply.json) ? reply.json : {};
  if (paused === false) return { back: true };
  return {
    back: false,
    message: typeof message === 'string' ? message : undefined,
    since: typeof since === 'string' ? since : null,
  };
}
