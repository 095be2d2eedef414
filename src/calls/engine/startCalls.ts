import { onNativeEvent } from '@/core/device/native';
import { keepRunningWhile } from '@/core/keepRunning';
import { onLive } from '@/core/live/bus';
import { once } from '@/core/once';
import { onSignOut } from '@/core/session';
import { makeNameOf } from '@/core/stores/chatList';
import { onRemovedFrom } from '@/core/stores/leaving';
import { useStore } from '@/core/stores/store';
import { onForegroundChange } from '@/platform/foreground';
import { onAppEnd } from '@/platform/lastWords';
import { eventText } from '@/rules';
import { follow, followMine, isOver } from './follow';
import { closeIncoming, followRinging, forgetIncoming } from './incoming';
import { endCallHere, hangUp, leaveWithPage } from './leave';
import { setMic } from './media';
import { followSystemScreen } from './systemScreen';
import { showToast, timeToast, useCall } from './useCall';

/** Lets calls ring here, and follows the one I'm in. */
export const startCalls = once(() => {
  onLive((kind, payload) => {
    // Of a call that goes on, the store tells.
    if (kind === 'call:updated' && payload.call.id === useCall.getState().call?.id && isOver(payload.call)) {
      follow(payload.call);
    }
  });
  // Nobody else rings over my call. Whom I missed by it is read of at the end, in the words of their chat.
  onLive((kind, payload) => {
    if (kind !== 'message:new' || !payload.counts || !useCall.getState().call) return;
    const { event, senderId } = payload.message;
    if (event?.type !== 'call' || event.status !== 'missed') return;
    showToast(`${eventText(event, senderId, '', makeNameOf(useStore.getState().people))}.`);
  });
  // Whoever is removed from a constellation is told so, and needs no second word for its voice nebula.
  onRemovedFrom((cid) => {
    if (useCall.getState().voice?.constellationId === cid) endCallHere();
  });
  useStore.subscribe(({ calls }, before) => {
    if (calls === before.calls) return;
    followRinging(Object.values(calls));
    followMine();
  });
  keepRunningWhile(useCall, ({ call, connecting, incoming }) => Boolean(call || connecting || incoming));

  onForegroundChange(timeToast);
  onAppEnd(leaveWithPage);
  followSystemScreen();
  onNativeEvent('hangUp', () => {
    if (useCall.getState().call) endCallHere();
  });
  onNativeEvent('callEnd', ({ callId }) => {
    if (useCall.getState().call?.id === callId) hangUp();
  });
  onNativeEvent('callDeclined', ({ callId }) => {
    if (useCall.getState().incoming?.call.id === callId) closeIncoming(true);
  });
  onNativeEvent('callMute', ({ muted }) => {
    if (useCall.getState().call) setMic(muted !== '1');
  });

  onSignOut(() => {
    forgetIncoming();
    const { call, connecting } = useCall.getState();
    if (call || connecting) endCallHere();
    useCall.setState({ toast: null });
  });
});
