import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';

/** Where the screens begin under the strip of a call, if there is one: above them all, or on the one in front. */
export const useScreens = create(() => ({
  top: 0,
  front: 0,
  /** Where the strip ends that lies over what fills the window, as a photo, or 0. */
  over: 0,
  /** Where a message ends that came in over their top, or 0. */
  peek: 0,
  /** Where the other banners end, which stand below it, or 0. */
  alerts: 0,
}));

/** From where on something may lie over the top of the screens. What mutes and ends a call stays in reach. */
export function useFreeTop(): number {
  const { top } = useSafeAreaInsets();
  return Math.max(
    top,
    useScreens(({ top, front, over }) => Math.max(top, front, over)),
  );
}

export const BANNER_GAP = 8;

/** Where a notice stands at the top: below the banners that are there, also once they have gone. */
export function useNoticeTop(notice: string | null): number {
  const free = useFreeTop();
  const banners = useScreens(({ peek, alerts }) => Math.max(peek, alerts));
  const [held, setHeld] = useState({ notice, banners });
  if (held.notice !== notice) setHeld({ notice, banners: notice === null ? held.banners : banners });
  else if (notice !== null && held.banners < banners) setHeld({ notice, banners });
  return Math.max(free, held.banners) + BANNER_GAP;
}
