import { api } from '@/core/api';
import { sameSession } from '@/core/late';
import { useStore } from '@/core/stores/store';
import { hasMe } from './follow';
import { onceConnected, tellLeft } from './leave';
import { useCall } from './useCall';

/** The calls that I'm in as far as the server told, on whatever device. */
export const callsWithMe = (): string[] =>
  Object.values(useStore.getState().calls).flatMap((call) => (hasMe(call) ? [call.id] : []));

const untilNotEntering = () =>
  new Promise<void>((resolve) => {
    if (!useCall.getState().connecting) return resolve();
    const stop = useCall.subscribe(({ connecting }) => {
      if (connecting) return;
      stop();
      resolve();
    });
  });

/**
 * The answer that would have let me into a call is lost, and I may be in it all the same: it would ring on for the
 * others, and whoever picks up would talk to nobody. `before`: where I was already, on another device.
 */
export async function leaveUnheard(before: string[]): Promise<void> {
  const isSameUser = sameSession();
  const result = await api.activeCalls();
  if (!isSameUser()) return;
  if (!result.ok) return onceConnected(() => leaveUnheard(before));
  // The next try may lead into that very call.
  await untilNotEntering();
  for (const { call } of result.data) {
    const isElsewhere = before.includes(call.id) || call.id === useCall.getState().call?.id;
    if (hasMe(call) && !isElsewhere && isSameUser()) tellLeft(call.id);
  }
}
