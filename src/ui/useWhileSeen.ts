import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/**
 * What a list shows, and the `onLayout` of a view around it. A browser lays out nothing that lies beneath another
 * screen: a list that changed there would find its rows without height, and draw every one that there is. So it hears
 * of changes when it's seen again.
 */
export function useWhileSeen<Shown>(now: Shown) {
  const [hidden, setHidden] = useState<{ shown: Shown } | null>(null);
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setHidden((before) => (layout.height > 0 ? null : (before ?? { shown: now })));
  return [hidden ? hidden.shown : now, onLayout] as const;
}
