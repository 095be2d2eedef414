import { routeInfoSubscribe } from 'expo-router/build/global-state/routeInfoCache';
import { store } from 'expo-router/build/global-state/store';
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';

// With the router's `usePathname`, whoever asks is drawn again for every screen that opens.

const address = () => store.getRouteInfo().pathname;

/** Whether the screen in front is this one, or lies within it. */
export const useIsWithin = (path: string) =>
  useSyncExternalStore(routeInfoSubscribe, () => `${address()}/`.startsWith(`${path}/`));

/** Whether the screen is in front that was in front as this was asked. */
export function useIsWhereAsked(asked: object) {
  const [{ question, path }, note] = useState(() => ({ question: asked, path: address() }));
  if (question !== asked) note({ question: asked, path: address() });
  return useSyncExternalStore(routeInfoSubscribe, () => address() === path);
}

/** Ends what belongs to the screen over which it was opened, once another screen is in front. */
export function useOnNextScreen(end: () => void) {
  const endNow = useEffectEvent(end);
  useEffect(() => {
    let front = address();
    const stop = routeInfoSubscribe(() => {
      const before = front;
      front = address();
      if (front !== before) endNow();
    });
    return () => {
      stop();
      endNow();
    };
  }, []);
}
