import { api } from '@/core/api';
import { cancelCallNotification, endCallKitCall, showOverLockScreen } from '@/core/device/native';
import { onLive } from '@/core/live/bus';
import { setCall } from '@/core/stores/calls';
import { openChat } from '@/navigation';
import { inform } from '@/ui/overlays';
import { answer } from './enter';
import { isOver } from './follow';
import { ringsForMe, showIncoming } from './incoming';
import { useCall } from './useCall';

/** What a tapped notification of a call leads to, or an answer on the system's own screen. */
export async function openIncomingFromLink(
  callId: string,
  answers: boolean,
  video: boolean,
  fromSystem = false,
): Promise<void> {
  let hasEnded = false;
  const stop = onLive((kind, payload) => {
    if (kind === 'call:updated' && payload.call.id === callId) hasEnded = isOver(payload.call);
  });
  const active = await api.activeCalls();
  stop();
  cancelCallNotification(callId);
  // The answer may not know yet that the caller has given up.
  const call =
    active.ok && !hasEnded ? active.data.find((entry) => entry.call.id === callId)?.call : undefined;
  if (call && ringsForMe(call)) {
    setCall(call);
    showIncoming(call);
  }
  if (useCall.getState().incoming?.call.id === callId) return answers ? answer(video, fromSystem) : undefined;
  showOverLockScreen(false);
  if (fromSystem) endCallKitCall(callId);
  if (call) openChat(call.conversationId);
  else if (active.ok) await inform('That call is over');
  else await inform("Couldn't open the call", active.message);
}
