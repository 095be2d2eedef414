import { createContext, use, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** Whether this part of the app lies in front. What doesn't may still be in sight. */
export const InFrontContext = createContext(true);

/** Whether a screen lies over this part of the app that nothing shows through. */
export const CoveredContext = createContext(false);

/**
 * What a list shows, and the `onLayout` of a view around it. Nobody sees what changes beneath another screen, but a phone
 * would draw it, and a browser, which lays out nothing there, every row that there is. So the list hears of changes as
 * it comes back to the front.
 */
export function useWhileSeen<Shown>(now: Shown) {
  const isInFront = use(InFrontContext);
  const isCovered = use(CoveredContext);
  const [isFlat, setIsFlat] = useState(false);
  const isHidden = (isCovered || isFlat) && !isInFront;
  const [left, setLeft] = useState({ isHidden, shown: now });
  if (left.isHidden !== isHidden) setLeft({ isHidden, shown: now });
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => setIsFlat(layout.height === 0);
  return [isHidden ? left.shown : now, onLayout] as const;
}
