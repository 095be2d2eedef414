import { createContext, use, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** Whether this part of the app lies in front. What doesn't may still be in sight. */
export const InFrontContext = createContext(true);

/** Whether a screen lies over this part of the app that nothing shows through. */
export const CoveredContext = createContext(false);

/** While it's held, what there was as that began. */
export function useHeld<Shown>(now: Shown, isHeld: boolean) {
  const [left, setLeft] = useState({ isHeld, shown: now });
  if (left.isHeld !== isHeld) {
    setLeft({ isHeld, shown: now });
    // React draws this once more at once. With anything else than `now`, the whole list would be made anew meanwhile.
    return now;
  }
  return isHeld ? left.shown : now;
}

/** What a screen shows. Nobody sees what changes beneath another one, but a phone would draw it. */
export const useSeen = <Shown>(now: Shown) => useHeld(now, use(CoveredContext));

/**
 * The same for a list, and the `onLayout` of a view around it. A browser lays out nothing that lies beneath another
 * screen: a list that changed there would find its rows without height, and draw every one that there is. So it hears
 * of changes as it comes back to the front.
 */
export function useWhileSeen<Shown>(now: Shown) {
  const isInFront = use(InFrontContext);
  const isCovered = use(CoveredContext);
  const [isFlat, setIsFlat] = useState(false);
  const shown = useHeld(now, (isCovered || isFlat) && !isInFront);
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => setIsFlat(layout.height === 0);
  return [shown, onLayout] as const;
}
