import { useNavigation } from 'expo-router';
import { useEffect } from 'react';
import { onRemovedFrom } from '@/core/stores/leaving';
import { leaveToConstellations } from '@/navigation';
import { dismissOverlays } from '@/ui/overlays';

type Screen = { key?: string; name: string; params?: { cid?: string } };
type Screens = { key?: string; index: number; routes: Screen[] };

const DASHBOARD = 'index';

/**
 * The night side's screens without those of one constellation. Whoever was in it is at the dashboard then, with nothing
 * beneath.
 */
export function withoutConstellation<Night extends Pick<Screens, 'index' | 'routes'>>(
  night: Night,
  cid: string,
): Night {
  // The dashboard beneath a link's screen has that one's parameters.
  const isOf = ({ name, params }: Screen) => name !== DASHBOARD && params?.cid === cid;
  const front = night.routes[night.index];
  const routes =
    front && isOf(front)
      ? [{ ...night.routes.find(({ name }) => name === DASHBOARD), name: DASHBOARD, params: undefined }]
      : night.routes.filter((screen) => !isOf(screen));
  return { ...night, routes, index: routes.length - 1 };
}

type Main = { routes: { name: string; state?: Screens }[] };

/** Closes the screens of a constellation that I'm no longer in. What lies above the night side stays. */
export function useRemoval() {
  const navigation = useNavigation<{
    getState: () => Main;
    dispatch: (action: object) => void;
    isFocused: () => boolean;
  }>();
  useEffect(
    () =>
      onRemovedFrom((cid) => {
        const night = navigation.getState().routes.find(({ name }) => name === 'constellations')?.state;
        if (!night?.routes.some(({ params }) => params?.cid === cid)) return;
        if (navigation.isFocused() && night.routes[night.index]?.params?.cid === cid) dismissOverlays();
        // Screens of an address have no key until one moves between them. Without it, the whole app would be reset.
        if (!night.key) {
          if (navigation.isFocused()) leaveToConstellations();
          return;
        }
        navigation.dispatch({ type: 'RESET', target: night.key, payload: withoutConstellation(night, cid) });
      }),
    [navigation],
  );
}
