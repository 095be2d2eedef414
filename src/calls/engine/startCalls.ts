import { onNativeEvent } from '@/core/device/native';
import { playSound } from '@/core/device/sounds';
import { keepRunningWhile } from '@/core/keepRunning';
import { onLive } from '@/core/live/bus';
import { once } from '@/core/once';
import type { Call } from '@/core/records';
import { onSignOut, useSession } from '@/core/session';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { refreshConversations } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { closeIncoming, followRinging, forgetIncoming } from './incoming';
import { endCallHere, hangUp, MOVED } from './leave';
import { setMic } from './media';
import { nameOf } from './names';
import { useCall } from './useCall';
import { currentVisit, stopRinging } from './visit';

/** Lets calls ring here, and follows the one I'm in. */
export const startCalls = once(() => {
  onLive((kind, payload) => {
    if (kind === 'call:updated' && payload.call.id === useCall.getState().call?.id) follow(payload.call);
  });
  useStore.subscribe(({ calls }, before) => {
    if (calls !== before.calls) followRinging(Object.values(calls));
  });
  keepRunningWhile(useCall, ({ call, connecting, incoming }) => Boolean(call || connecting || incoming));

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

const OVER = ['ended', 'missed', 'declined'];

/** The server told of the call that I'm in. */
function follow(call: Call) {
  const { voice, call: held } = useCall.getState();
  const visit = currentVisit();
  const me = useSession.getState().user?.id;
  const others = call.members.filter(({ userId }) => userId !== me);
  const isJoined = call.members.some(({ userId, state }) => userId === me && state === 'joined');
  const hasMoved = call.conversationId !== held?.conversationId;
  if (hasMoved && !useStore.getState().conversations[call.conversationId]) refreshConversations();
  useCall.setState({ call });
  if (visit && !others.some(({ state }) => state === 'ringing')) stopRinging(visit);

  if (OVER.includes(call.status))
    return endCallHere(
      wordsForEnd(
        call,
        others.map(({ userId }) => userId),
      ),
    );
  if (call.status !== 'ongoing' || isJoined) return;
  if (voice && visit?.room) endCallHere(`You're no longer in ${voice.nebulaName}.`);
  else if (!visit?.room) endCallHere(MOVED);
}

function wordsForEnd(call: Call, others: string[]): string | undefined {
  if (call.endReason === 'alone') return 'The call ended because nobody else was in it for 7 minutes.';
  const [other] = others;
  const isMine = call.callerId === useSession.getState().user?.id;
  if (!isMine || call.answeredAt || !other || others.length > 1) return undefined;
  if (usePhonePrefs.getState().sounds) playSound('noAnswer');
  return `${nameOf(other)} didn't pick up.`;
}
