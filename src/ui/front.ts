import { routeInfoSubscribe } from 'expo-router/build/global-state/routeInfoCache';
import { store } from 'expo-router/build/global-state/store';
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';

// With the router's `usePathname`, whoever asks is drawn again for every screen that opens.

/** Of the screen in front. */
export const address = () => store.getRouteInfo().pathname;

/** Whether the screen in front is this one, or lies within it. */
export const useIsWithin = (path: string) =>
  useSyncExternalStore(routeInfoSubscribe, () => `${address()}/`.startsWith(`${path}/`));

type Screens = { index?: number; routes: { key?: string; state?: Screens }[] };

/** The screen in front, after those in which it lies. A screen that opens anew at the same address is another one. */
function frontKeys({ index, routes }: Screens): (string | undefined)[] {
  const front = routes[index ?? routes.length - 1];
  return front ? [front.key, ...(front.state ? frontKeys(front.state) : [])] : [];
}

const isOpen = ({ routes }: Screens, key: string | undefined): boolean =>
  routes.some((screen) => screen.key === key || (screen.state && isOpen(screen.state, key)));

const screens = (): Screens => store.state ?? { routes: [] };

/** Where the screen is that was in front as this was asked. */
export function useWhereAsked(asked: object): 'in front' | 'covered' | 'closed' {
  const [{ question, key }, note] = useState(() => ({ question: asked, key: frontKeys(screens()).at(-1) }));
  if (question !== asked) note({ question: asked, key: frontKeys(screens()).at(-1) });
  return useSyncExternalStore(routeInfoSubscribe, () => {
    if (!key || frontKeys(screens()).includes(key)) return 'in front';
    return isOpen(screens(), key) ? 'covered' : 'closed';
  });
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
