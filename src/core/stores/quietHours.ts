/*
 * Keeps the user's quiet hours in step with the server and tells whether it's quiet now. Fetched
 * and saved answers both pass through putQuietHours, which lays changes not yet saved over them.
 * startQuietHours sets off the first fetch and repeats it on news of the account, a new connection
 * or another token; a sign-out puts the initial state back.
 */
import { create } from 'zustand';
import { inQuietHours } from '@/rules';
import { request } from '../http';
import { onLive } from '../live/bus';
import { once } from '../once';
import { keptFresh } from '../oneAtATime';
import type { QuietHours } from '../records';
import { serverNow } from '../serverTime';
import { onSignOut, useSession } from '../session';
import { askAfterChanges, change, withUnsaved } from '../unsaved';

type State = { quiet: QuietHours | null; loaded: boolean };
type Reply = { quietHours: QuietHours | null };

const initial: State = { quiet: null, loaded: false };

export const useQuietHours = create<State>()(() => initial);

onSignOut(() => useQuietHours.setState(initial));

const putQuietHours = ({ quietHours: quiet }: Reply) =>
  useQuietHours.setState(withUnsaved(useQuietHours, { quiet, loaded: true }));

const fetchQuietHours = keptFresh(async (current) => {
  const result = await askAfterChanges(() => request<Reply>('GET', '/account/quiet-hours'));
  // An answer that is no longer current, such as one that comes after a sign-out, is dropped here.
  if (!result.ok || !current()) return false;
  putQuietHours(result.data);
  return true;
});

export async function refreshQuietHours(): Promise<void> {
  await fetchQuietHours();
}

/** Null turns them off. Answers null, or the server's message when it refused. */
export async function saveQuietHours(quiet: QuietHours | null): Promise<string | null> {
  const result = await change(useQuietHours, { quiet }, () =>
    request<Reply>('PUT', '/account/quiet-hours', { quietHours: quiet }),
  );
  if (result.ok) {
    putQuietHours(result.data);
    return null;
  }
  // Only the answer may have got lost: what is stored has to show.
  if (result.error === 'unreachable') refreshQuietHours();
  return result.message;
}

export function isQuietNow(forCall = false): boolean {
  const { quiet } = useQuietHours.getState();
  // With calls set, a call gets through inside the hours: isQuietNow(true) is false while
  // isQuietNow() is true.
  return !(forCall && quiet?.calls) && inQuietHours(quiet, serverNow());
}

export const startQuietHours = once(() => {
  refreshQuietHours();
  onLive((kind) => {
    if (kind === 'account:changed' || kind === 'connected') refreshQuietHours();
  });
  useSession.subscribe(({ token }, before) => {
    // The session changes for other reasons, too, so just a token that is new counts.
    if (token && token !== before.token) refreshQuietHours();
  });
});
