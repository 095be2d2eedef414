import { startWatchAudio, stopWatchAudio } from '@/platform/callAudio';
import { useCall } from '../engine/useCall';

const isInCall = ({ call, connecting } = useCall.getState()) => call !== null || connecting;

/** Without it the sound comes as the phone likes. */
const start = () => startWatchAudio().catch(() => {});

/**
 * Keeps the phone's sound ready for a broadcast until the function that it answers with is called. The phone has one
 * such session, and calls go before: they switch it off when they end.
 */
export async function keepWatchAudio(): Promise<() => void> {
  const stopFollowing = useCall.subscribe((now, before) => {
    if (isInCall(before) && !isInCall(now)) start();
  });
  if (!isInCall()) await start();
  return () => {
    stopFollowing();
    if (!isInCall()) stopWatchAudio();
  };
}
