import { api } from '@/core/api';
import { cancelCallNotification, endCallKitCall, showOverLockScreen } from '@/core/device/native';
import { startLoop } from '@/core/device/sounds';
import { pauseVoice } from '@/core/device/voiceNotes';
import { doSurely } from '@/core/lostAnswers';
import type { Call, Person } from '@/core/records';
import { serverNow } from '@/core/serverTime';
import { useSession } from '@/core/session';
import { sendText } from '@/core/stores/outbox';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { isQuietNow } from '@/core/stores/quietHours';
import { refreshConversations } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { wait } from '@/core/wait';
import { inForeground } from '@/platform/foreground';
import { RING_MS } from '@/rules';
import { useCall } from './useCall';

const WORD_MS = 1500;

let stopTone: (() => void) | undefined;
let timer: ReturnType<typeof setTimeout> | undefined;
/** By call: until when it rang for me when I answered, declined or missed it. Only who rings me anew is shown again. */
const dealtWith = new Map<string, number>();

const ringOf = ({ callerId, members }: Call) => {
  const me = useSession.getState().user?.id;
  return members.find(({ userId, state }) => userId === me && state === 'ringing' && userId !== callerId);
};

/** 0 when the server sets no end. */
const endOf = (call: Call) => Date.parse(ringOf(call)?.ringingUntil ?? '') || 0;

export const ringsForMe = (call: Call): boolean => ringOf(call) !== undefined;

/** It rings until somebody deals with it: of two calls, the newer one. */
export function showIncoming(call: Call, caller: Person | null = null): void {
  const { call: mine, incoming } = useCall.getState();
  const end = endOf(call);
  const left = end ? end - serverNow() : RING_MS;
  const isKnown = incoming?.call.id === call.id;
  const isOlder = incoming && !isKnown && incoming.call.createdAt > call.createdAt;
  const wasHere = end <= (dealtWith.get(call.id) ?? -1);
  if (mine || !ringsForMe(call) || left <= 0 || isOlder || wasHere) return;
  const known = useStore.getState().callers[call.id] ?? null;
  useCall.setState({ incoming: { call, caller: caller ?? known } });
  // Whoever opened the app without its notification would hear both ring.
  if (inForeground()) cancelCallNotification(call.id);
  if (isKnown) return;
  // Of a chat in which nobody has written yet, nothing else tells.
  if (!useStore.getState().conversations[call.conversationId]) refreshConversations();
  stopRingtone();
  if (!ringsSilently()) {
    pauseVoice();
    stopTone = startLoop('ringtone');
  }
  endAfter(left);
}

/** Somebody may have been rung again meanwhile. */
function endAfter(left: number) {
  timer = setTimeout(() => {
    const { incoming } = useCall.getState();
    const more = incoming ? endOf(incoming.call) - serverNow() : 0;
    if (more > 0) endAfter(more);
    else closeIncoming(true);
  }, left);
}

const ringsSilently = () =>
  useStore.getState().myStatus?.status === 'dnd' || !usePhonePrefs.getState().sounds || isQuietNow(true);

function stopRingtone() {
  stopTone?.();
  stopTone = undefined;
  clearTimeout(timer);
}

/** `isDone`: here it isn't shown again. */
export function closeIncoming(isDone: boolean): void {
  const { incoming } = useCall.getState();
  stopRingtone();
  if (!incoming) return;
  if (isDone) dealtWith.set(incoming.call.id, endOf(incoming.call));
  useCall.setState({ incoming: null });
}

/** Follows the calls that the server told of. */
export function followRinging(calls: Call[]): void {
  const held = useCall.getState().incoming?.call.id;
  if (held && !calls.some((call) => call.id === held && ringsForMe(call))) {
    closeIncoming(false);
    cancelCallNotification(held);
    endCallKitCall(held);
  }
  for (const call of calls) if (ringsForMe(call)) showIncoming(call);
}

/** A text goes to the call's chat first, as any other. The caller doesn't ring on for it if it can't be sent. */
export async function decline(text?: string): Promise<void> {
  const { incoming } = useCall.getState();
  if (!incoming) return;
  const { id, conversationId } = incoming.call;
  closeIncoming(true);
  cancelCallNotification(id);
  showOverLockScreen(false);
  endCallKitCall(id);
  if (text) await Promise.race([sendText(conversationId, text), wait(WORD_MS)]);
  await doSurely(() => api.declineCall(id));
}

export function forgetIncoming(): void {
  closeIncoming(false);
  dealtWith.clear();
}
