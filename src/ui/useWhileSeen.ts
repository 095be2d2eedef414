import { createContext, use, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** Whether this part of the app lies in front. What doesn't may still be in sight. */
export const InFrontContext = createContext(true);

/**
 * What a list shows, and the `onLayout` of a view around it. A browser lays out nothing that lies beneath another
 * screen: a list that changed there would find its rows without height, and draw every one that there is. So it hears
 * of changes as it comes back to the front.
 */
export function useWhileSeen<Shown>(now: Shown) {
  const isInFront = use(InFrontContext);
  const [hidden, setHidden] = useState<{ shown: Shown } | null>(null);
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setHidden((before) => (layout.height > 0 ? null : (before ?? { shown: now })));
  return [hidden && !isInFront ? hidden.shown : now, onLayout] as const;
}
