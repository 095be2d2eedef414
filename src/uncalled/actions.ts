/*
 * Bundles requests about calls and constellations with the dialogs that go with them. Ringing
 * passes through `done`, whose result tells success or a message to show; the constellation
 * requests hand back what `request` gives.
 */
import { useCall } from '@/calls/engine/useCall';
import { done } from '@/core/api/answers';
import type { NotifyLevel } from '@/core/constellationRecords';
import { path, request } from '@/core/http';
import { confirm, inform } from '@/ui/overlays';

/** What the server offers and a call can do, though no screen asks for it. */

// Calls

export const ringMore = (id: string, userIds: string[]) =>
  done(request('POST', path`/calls/${id}/ring`, { userIds }));

/**
 * Does nothing without a call or with an empty list. Success is silent; a refusal is shown, and
 * the promise waits for that notice.
 */
export async function ringPeople(userIds: string[]): Promise<void> {
  const { call } = useCall.getState();
  if (!call || userIds.length === 0) return;
  const result = await ringMore(call.id, userIds);
  if (!result.ok) await inform("Couldn't ring them", result.message);
}

/** True to go on. */
export async function confirmLeaveIfInCall(): Promise<boolean> {
  // Outside a call there's nothing to ask, so the caller may go on at once.
  if (!useCall.getState().call) return true;
  return confirm({ title: 'Leave the call?', confirmLabel: 'Leave call', danger: true });
}

// Constellations

export const readMentions = () => request('POST', '/constellations/mentions/read');

export const notify = (cid: string, level: NotifyLevel) =>
  request('PUT', path`/constellations/${cid}/notify`, { level });
