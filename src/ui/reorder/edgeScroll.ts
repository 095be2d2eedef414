import { createContext, use, useEffect } from 'react';
import type { ScrollView } from 'react-native';
import {
  type AnimatedRef,
  measure,
  type SharedValue,
  scrollTo,
  useFrameCallback,
} from 'react-native-reanimated';

/** How near to the page's top or bottom a finger scrolls it. */
const EDGE = 80;
/** In points a millisecond, at the edge itself. */
const FASTEST = 0.8;
/** A row that is only held there scrolls nothing. */
const MOVED = 8;

/** The page that a column of rows stands in, if that scrolls while one of them is dragged. */
export const DragPage = createContext<AnimatedRef<ScrollView> | null>(null);

/** Where it is on the screen, and how far it has moved since it took hold of a row. */
export type Finger = { y: number; moved: number };

type Drag = { finger: SharedValue<Finger | null>; follow: () => void };

/** Scrolls the page while a row is held near its top or bottom. `scrolled` is how far it is. */
export function useEdgeScroll({ finger, follow }: Drag, isHeld: boolean, scrolled: SharedValue<number>) {
  const page = use(DragPage);
  const frames = useFrameCallback(({ timeSincePreviousFrame }) => {
    const held = finger.get();
    const view = page && held && measure(page);
    if (!view) return;
    const { y, moved } = held;
    const above = Math.min(0, y - view.pageY - EDGE);
    const below = Math.max(0, y - view.pageY - view.height + EDGE);
    const push = Math.max(-1, Math.min(1, (above + below) / EDGE));
    if (push * moved > 0 && Math.abs(moved) > MOVED) {
      const by = push * FASTEST * Math.min(32, timeSincePreviousFrame ?? 0);
      scrollTo(page, 0, Math.max(0, scrolled.get() + by), false);
    }
    follow();
  }, false);
  useEffect(() => {
    if (page) frames.setActive(isHeld);
  }, [frames, page, isHeld]);
}
