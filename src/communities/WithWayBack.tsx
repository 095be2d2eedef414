import { type ReactNode, useEffect } from 'react';
import { isWideNow } from '@/ui/layout';

type Screen = { name: string; params?: { cid?: string; nid?: string; nebula?: string } };

const HOME = '[cid]/index';
const NEBULA = '[cid]/nebula/[nid]';

/** The screens through which one comes to another one. A wide window shows a nebula in its constellation's home. */
export function wayTo({ name, params: { cid, nid } = {} }: Screen, wide: boolean): Screen[] {
  if (!cid || name === HOME || (wide && name === NEBULA)) return [];
  if (wide) return [{ name: HOME, params: nid ? { cid, nebula: nid } : { cid } }];
  const home = { name: HOME, params: { cid } };
  return nid && name !== NEBULA ? [home, { name: NEBULA, params: { cid, nid } }] : [home];
}

type Props = {
  state: { key: string; routes: Screen[] };
  navigation: { dispatch: (action: { type: string; target: string; payload: object }) => void };
  children: ReactNode;
};

/** Around the night side's screens: what was opened by its address, as from a push, is left the way that leads there. */
export function WithWayBack({ state, navigation, children }: Props) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: as the night side was opened
  useEffect(() => {
    const [dashboard, opened, ...others] = state.routes;
    const way = opened && others.length === 0 ? wayTo(opened, isWideNow()) : [];
    if (way.length === 0) return;
    const routes = [dashboard, ...way, opened];
    // Not `...state`: a browser would take more screens in the same navigator for a step forward, which Back undoes.
    const payload = { routes, index: routes.length - 1 };
    // The navigator first puts its own state in place.
    const timer = setTimeout(() => navigation.dispatch({ type: 'RESET', target: state.key, payload }));
    return () => clearTimeout(timer);
  }, []);
  return <>{children}</>;
}
