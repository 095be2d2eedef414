import { api } from '@/core/api';
import type { ApiResult } from '@/core/http';
import { sameSession } from '@/core/late';
import { onLive } from '@/core/live/bus';
import type { Call, RoomAccess } from '@/core/records';
import { hasMe } from './follow';
import { tellLeft, untilLeft } from './leave';
import { callsWithMe, leaveUnheard } from './lostEntry';
import { useCall } from './useCall';
import { currentVisit, type Visit } from './visit';

type Question = {
  ask: () => Promise<ApiResult<RoomAccess>>;
  /** Of a chat's call. */
  chatId: string | null;
};
type Answer = {
  result: ApiResult<RoomAccess>;
  /** What came live of the call meanwhile: it's newer. */
  news?: Call;
};

/** What was asked last. It may have been given up since, and what it brings is left before the next asks. */
let asked: Promise<unknown> = Promise.resolve();

export async function untilOut(): Promise<void> {
  await asked;
  await untilLeft();
}

/** Asks the server to let me into a call. Null if I have hung up meanwhile: what I was let into is left then. */
export async function askIn(visit: Visit, { ask, chatId }: Question): Promise<Answer | null> {
  const stands = () => currentVisit() === visit;
  const isSameUser = sameSession();
  const before = callsWithMe();
  const told = new Map<string, Call>();
  const letIn = () =>
    [...told.values()].find(
      (call) => hasMe(call) && !before.includes(call.id) && (!chatId || call.conversationId === chatId),
    );
  let hasLeft = false;
  const stops: (() => void)[] = [];
  // The answer may be late, and for the others it would ring on until then.
  const leftEarly = new Promise<void>((resolve) => {
    function leaveOnceHeard() {
      const call = letIn();
      if (!call || hasLeft || stands() || !isSameUser()) return;
      hasLeft = true;
      resolve(tellLeft(call.id));
    }
    stops.push(
      useCall.subscribe(leaveOnceHeard),
      onLive((kind, payload) => {
        if (kind !== 'call:updated') return;
        told.set(payload.call.id, payload.call);
        leaveOnceHeard();
      }),
    );
  });

  const asking = ask();
  asked = Promise.race([asking, leftEarly]);
  let result = await asking;
  const isUncertain = !result.ok && result.error === 'unreachable';
  const entered = letIn();
  // Only the answer was lost.
  if (isUncertain && entered && stands()) result = await (chatId ? api.joinCall(entered.id) : ask());
  for (const stop of stops) stop();
  if (!hasLeft && isSameUser()) {
    if (isUncertain && !result.ok) leaveUnheard(before);
    if (result.ok && !stands()) tellLeft(result.data.call.id);
  }
  return stands() ? { result, news: result.ok ? told.get(result.data.call.id) : undefined } : null;
}
