import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';

/** How far down everything reaches that stands at the window's top, or 0 while it isn't there. */
export const useTopEdges = create(() => ({
  /** The strip of a call above all screens, on the one in front, or over what fills the window, as a photo. */
  top: 0,
  front: 0,
  over: 0,
  /** A message that came in over the screens. */
  peek: 0,
  /** The other banners, which stand below it. */
  alerts: 0,
}));

/** From where on something may lie over the top of the screens. What mutes and ends a call stays in reach. */
export function useFreeTop(): number {
  const { top } = useSafeAreaInsets();
  return Math.max(
    top,
    useTopEdges(({ top, front, over }) => Math.max(top, front, over)),
  );
}

export const BANNER_GAP = 8;

/** Where a notice stands at the top: below the banners that are there, also once they have gone. */
export function useNoticeTop(notice: string | null): number {
  const free = useFreeTop();
  const banners = useTopEdges(({ peek, alerts }) => Math.max(peek, alerts));
  const [held, setHeld] = useState({ notice, banners });
  if (held.notice !== notice) setHeld({ notice, banners: notice === null ? held.banners : banners });
  else if (notice !== null && held.banners < banners) setHeld({ notice, banners });
  return Math.max(free, held.banners) + BANNER_GAP;
}
