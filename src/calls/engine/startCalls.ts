/*
 * Connects the call engine to what happens around it: live events, store changes, the phone's own
 * call events, the app going away and signing out. It runs once, and its subscriptions stay for as
 * long as the app does, so each handler reads the current call from `useCall` when it fires. Some
 * handlers end the call here only, while those that go through `hangUp` tell the server too.
 */
import { onNativeEvent } from '@/core/device/native';
import { keepRunningWhile } from '@/core/keepRunning';
import { onLive } from '@/core/live/bus';
import { renewConnection } from '@/core/live/connection';
import { once } from '@/core/once';
import { isMutedNow } from '@/core/serverTime';
import { onSignOut } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { onRemovedFrom } from '@/core/stores/leaving';
import { refreshCalls } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { onForegroundChange } from '@/platform/foreground';
import { onAppEnd } from '@/platform/lastWords';
import { inSentence } from '@/rules';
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
  // Whoever is removed from a constellation is told so, and needs no second word for its voice nebula.
  onRemovedFrom((cid) => {
    if (useCall.getState().voice?.constellationId === cid) endCallHere();
  });
  useCx.subscribe(({ details }) => {
    const { voice } = useCall.getState();
    const me = details[voice?.constellationId ?? '']?.me;
    if (!voice || !me || !isMutedNow({ mutedUntil: me.timedOutUntil })) return;
    hangUp();
    // `voice` was read before hanging up, so its name is still at hand.
    showToast(`You're timed out for now, so you're no longer in ${inSentence(voice.nebulaName)}.`);
  });
  useStore.subscribe(({ calls }, before) => {
    // The store holds much else; only a new `calls` object matters here.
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
  onNativeEvent('called', ({ callId }) => {
    // A call that the store already has needs no fetching.
    if (Object.values(useStore.getState().calls).some(({ id }) => id === callId)) return;
    refreshCalls();
    renewConnection();
  });
  onNativeEvent('callEnd', ({ callId }) => {
    // The ids are compared so that a late event for an earlier call doesn't end the present one.
    if (useCall.getState().call?.id === callId) hangUp();
  });
  onNativeEvent('callDeclined', ({ callId }) => {
    if (useCall.getState().incoming?.call.id === callId) closeIncoming(true);
  });
  onNativeEvent('callMute', ({ muted }) => {
    // The flag comes as text: '1' turns the microphone off, anything else on.
    if (useCall.getState().call) setMic(muted !== '1');
  });

  onSignOut(() => {
    forgetIncoming();
    const { call, connecting } = useCall.getState();
    // `connecting` counts too: an entry still under way has no call yet, but must not go on after
    // signing out.
    if (call || connecting) endCallHere();
    useCall.setState({ toast: null });
  });
});
