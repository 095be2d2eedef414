import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useSteady } from '@/core/useSteady';

const TAP_ON_ITS_WAY_MS = 350;

/**
 * For rows below a view that grows and shrinks by itself, as news and notices do: false for a moment after it has pushed
 * them, when a tap would meet another row than the one it was meant for. The view gets the `onLayout`.
 */
export function useStillBelow() {
  const [height, setHeight] = useState<number>();
  const steady = useSteady(height, TAP_ON_ITS_WAY_MS);
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    // In a browser it has no size while another screen covers it.
    if (layout.width > 0) setHeight(layout.height);
  };
  // Its first height has pushed nothing that anybody had seen.
  return [steady === undefined || steady === height, onLayout] as const;
}
