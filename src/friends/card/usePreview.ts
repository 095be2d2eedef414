import { useEffect, useState } from 'react';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { api } from '@/core/api';
import type { Audience } from '@/core/records';
import { useServer } from '@/core/serverData';
import { reduceMotion } from '@/ui/motion';

const OUT_MS = 110;
const IN_MS = 200;

/** Asked anew at every opening: who has just edited it would take the old one for a failure to save. */
const useSeenBy = (as: Audience, wanted = true) =>
  useServer(['profile', 'me', as], wanted ? () => api.getMyProfile(as) : undefined, { anew: true });

/**
 * My profile as others see it. Whoever is chosen next, what the last ones see stays until it has faded away and the
 * other is there.
 */
export function usePreview() {
  const [audience, choose] = useState<Audience>('friend');
  const [shown, show] = useState<Audience>('friend');
  const friend = useSeenBy('friend');
  // Fetched ahead, so that switching needs no waiting.
  const everyone = useSeenBy('everyone', !!friend.data);
  const seenBy = { friend, everyone };
  const chosen = seenBy[audience];
  const failure = !chosen.data && chosen.problem ? chosen.problem : null;

  const isLeaving = audience !== shown && !failure;
  const isFaded = useFade(isLeaving);
  if (isLeaving && isFaded.done && chosen.data) show(audience);

  function switchTo(next: Audience) {
    choose(next);
    if (next !== audience) seenBy[next].reload();
  }

  return {
    audience,
    switchTo,
    shown,
    ...seenBy[shown],
    /** What was shown has gone, and what comes isn't there yet. */
    isAwaited: isLeaving && isFaded.done,
    failure,
    retry: chosen.reload,
    fade: isFaded.style,
  };
}

/** Fades out while `away` holds, and is done once nothing is left to see. */
function useFade(away: boolean) {
  const [done, setDone] = useState(false);
  const opacity = useSharedValue(1);
  useEffect(() => {
    const duration = reduceMotion() ? 0 : away ? OUT_MS : IN_MS;
    opacity.set(withTiming(away ? 0 : 1, { duration }));
    if (!away) return;
    const timer = setTimeout(() => setDone(true), duration);
    return () => {
      clearTimeout(timer);
      setDone(false);
    };
  }, [away, opacity]);
  return { done, style: useAnimatedStyle(() => ({ opacity: opacity.get() })) };
}
