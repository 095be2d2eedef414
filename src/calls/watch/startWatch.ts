import { once } from '@/core/once';
import { useCall } from '../engine/useCall';
import { loadWatching } from './loadWatching';

/** Follows what people in a call watch together. Nothing of it is loaded before the first call. */
export const startWatch = once(() => {
  const load = async () => {
    if (!useCall.getState().call) return;
    const { followCalls } = await loadWatching();
    stop();
    followCalls();
  };
  // Without a network it doesn't load: the next change of the call tries again.
  const stop = useCall.subscribe(({ call }, before) => {
    if (call !== before.call) load().catch(() => {});
  });
});
