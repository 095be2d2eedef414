import { routeInfoSubscribe } from 'expo-router/build/global-state/routeInfoCache';
import { store } from 'expo-router/build/global-state/store';
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { useSession } from '@/core/session';

// With the router's `usePathname`, whoever asks is drawn again for every screen that opens.

/** Of the screen in front. */
export const address = () => store.getRouteInfo().pathname;

/** Calls back whenever that may have changed. */
export const onAddress = routeInfoSubscribe;

/** Whether the screen in front is this one, or lies within it. */
export const isWithin = (path: string) => `${address()}/`.startsWith(`${path}/`);
export const useIsWithin = (path: string) => useSyncExternalStore(onAddress, () => isWithin(path));

/** Whether a signed-in user has opened it by a link: it lies above all of the app's screens then. */
export const isFromLink = () =>
  useSession.getState().status === 'signedIn' && store.getRouteInfo().segments[0] !== '(main)';
export const useIsFromLink = () => useSyncExternalStore(onAddress, isFromLink);

export type Screens = {
  index?: number;
  routes: { key?: string; name: string; params?: object; state?: Screens }[];
};

/** All that are open. */
export const screens = (): Screens => store.state ?? { routes: [] };

/** The screen in front, after those in which it lies. A screen that opens anew at the same address is another one. */
function frontKeys({ index, routes }: Screens): (string | undefined)[] {
  const front = routes[index ?? routes.length - 1];
  return front ? [front.key, ...(front.state ? frontKeys(front.state) : [])] : [];
}

const isOpen = ({ routes }: Screens, key: string | undefined): boolean =>
  routes.some((screen) => screen.key === key || (screen.state && isOpen(screen.state, key)));

/** Where the screen is that was in front as this was asked. */
export function useWhereAsked(asked: object): 'in front' | 'covered' | 'closed' {
  const [{ question, key }, note] = useState(() => ({ question: asked, key: frontKeys(screens()).at(-1) }));
  if (question !== asked) note({ question: asked, key: frontKeys(screens()).at(-1) });
  return useSyncExternalStore(onAddress, () => {
    if (!key || frontKeys(screens()).includes(key)) return 'in front';
    return isOpen(screens(), key) ? 'covered' : 'closed';
  });
}

type Place = ReturnType<typeof store.getRouteInfo>;

/** A window that turned wide has its tabs at its side, and none of them in front. */
const hasOnlyTurned = (...places: [Place, Place]) =>
  places.every(({ segments }) => segments[1] === '(tabs)') &&
  places[0].segments.length !== places[1].segments.length;

/** Ends what belongs to the screen over which it was opened, once another screen is in front. */
export function useOnNextScreen(end: () => void) {
  const endNow = useEffectEvent(end);
  useEffect(() => {
    let front = store.getRouteInfo();
    const stop = onAddress(() => {
      const before = front;
      front = store.getRouteInfo();
      if (front.pathname !== before.pathname && !hasOnlyTurned(before, front)) endNow();
    });
    return () => {
      stop();
      endNow();
    };
  }, []);
}
