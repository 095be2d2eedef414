import { api } from '@/core/api';
import { endCallKitCall, stopOngoingCall } from '@/core/device/native';
import { playSound } from '@/core/device/sounds';
import { authHeaders, path, url } from '@/core/http';
import { sameSession } from '@/core/late';
import { onLive } from '@/core/live/bus';
import { keepConnected } from '@/core/live/connection';
import type { Call } from '@/core/records';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { useStore } from '@/core/stores/store';
import { stopCallAudio } from '@/platform/callAudio';
import { keepScreenOn } from '@/platform/screenOn';
import { decline } from './incoming';
import { noCall, showToast, useCall } from './useCall';
import { endVisit } from './visit';

export const MOVED = 'Your call moved to another device.';
export const DROPPED = 'The call dropped.';

/** Ends the call on this phone, at whatever step it is. Telling the server is up to whoever hangs up. */
export function endCallHere(toast?: string): void {
  const { call } = useCall.getState();
  if (call) endCallKitCall(call.id);
  endVisit();
  stopCallAudio();
  stopOngoingCall();
  keepScreenOn('camera', false);
  keepConnected('call', false);
  useCall.setState(noCall);
  if (call && usePhonePrefs.getState().sounds) playSound('ended', 0.8);
  if (toast) showToast(toast);
}

/** A call that the server hasn't let me into yet is left as soon as it has. */
export async function hangUp(): Promise<void> {
  const { call, connecting } = useCall.getState();
  if (call || connecting) endCallHere();
  if (call) await tellLeft(call.id);
}

let leaving: Promise<unknown> = Promise.resolve();
let lastLeft: string | undefined;

/** Whoever calls again at once waits for this: the server would let them back into the call that they left. */
export const untilLeft = () => leaving;

/** For a moment, the server may still name me in the call that was left here. */
export const wasLeft = ({ id }: Call): boolean => id === lastLeft;

/** Without a connection the server hears of it with the next one: the others would go on talking to nobody. */
export async function tellLeft(callId: string): Promise<void> {
  const asked = api.leaveCall(callId);
  leaving = asked;
  lastLeft = callId;
  useCall.setState({ leaving: callId });
  const result = await asked;
  if (useCall.getState().leaving === callId) useCall.setState({ leaving: null });
  if (result.ok || result.error !== 'unreachable') return;
  // I may have gone back in.
  onceConnected(() => useCall.getState().call?.id !== callId && tellLeft(callId));
}

export function onceConnected(run: () => void): void {
  const isSameUser = sameSession();
  const stop = onLive((kind) => {
    if (kind !== 'connected') return;
    stop();
    if (isSameUser()) run();
  });
}

/** For whoever blocks somebody: the two neither hear each other any longer, nor does one ring for the other. */
export function endCallWith(userId: string): void {
  const { call, incoming } = useCall.getState();
  const chat = call && useStore.getState().conversations[call.conversationId];
  if (chat?.partner?.id === userId) hangUp();
  if (incoming?.call.callerId === userId) decline();
}

/** The page goes: no answer is waited for. */
export function leaveWithPage(): void {
  const { call } = useCall.getState();
  if (!call) return;
  const asked = { method: 'POST', headers: authHeaders(), keepalive: true };
  fetch(url(path`/calls/${call.id}/leave`), asked).catch(() => {});
  // Its server would miss me after half a minute only, and show me to the others until then.
  endVisit();
}
