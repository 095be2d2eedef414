import { useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { makeMutable, type SharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { haptic } from '@/core/device/haptic';
import { announce } from '@/platform/announce';
import type { Finger } from './edgeScroll';

const HOLD_MS = 350;
/** A finger that is back this near to where it began has only held the row. */
const MOVED = 8;
const ROW_HEIGHT = 72;
const MAKE_ROOM_MS = 140;
const SETTLE_MS = 120;

type Rows = {
  /** In their present order. */
  keys: string[];
  onReorder: (keys: string[]) => void;
  /** A row was let go where it was held. */
  onHold?: (key: string) => void;
  /** The first and last place that a row may take. Without it, the whole column. */
  range?: readonly [number, number];
};

type How = {
  holdMs?: number;
  /** How far the page is scrolled that the column stands in, if a drag scrolls it. */
  scrolled?: SharedValue<number>;
};

/**
 * A finger that drags one row of a column. That row follows `travel`, without a drawing by React or a wait for it;
 * each of the others has an offset, which changes only when it makes room. All rows are as high as the first.
 */
export function useDrag(rows: Rows, { holdMs = HOLD_MS, scrolled }: How = {}) {
  const newest = useRef(rows);
  useLayoutEffect(() => {
    newest.current = rows;
  });
  const [held, setHeld] = useState<string | null>(null);
  const [drag] = useState(() => makeDrag(() => newest.current, setHeld, holdMs, scrolled));

  const order = rows.keys.join();
  // Also when somebody else changes it: the row would be dropped in a wrong place.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new order is what lets go
  useLayoutEffect(drag.letGo, [order]);
  return [drag, held] as const;
}

export type Drag = ReturnType<typeof makeDrag>;

function makeDrag(
  rows: () => Rows,
  setHeld: (key: string | null) => void,
  holdMs: number,
  scrolled: SharedValue<number> = makeMutable(0),
) {
  let dragged: { key: string; from: number; to: number } | null = null;
  const offsets = new Map<string, SharedValue<number>>();
  const height = makeMutable(ROW_HEIGHT);
  const travel = makeMutable(0);
  const steps = makeMutable(0);
  const finger = makeMutable<Finger | null>(null);
  const scrolledBefore = makeMutable(0);

  function inRange(at: number) {
    const { keys, range: [first, last] = [0, keys.length - 1] } = rows();
    return Math.min(last, Math.max(first, at));
  }

  function letGo() {
    if (!dragged) return;
    dragged = null;
    travel.set(0);
    for (const offset of offsets.values()) offset.set(0);
    setHeld(null);
  }

  function lift(y: number, own?: string) {
    const { keys } = rows();
    const from = own === undefined ? inRange(Math.floor(y / height.get())) : keys.indexOf(own);
    const key = keys[from];
    if (key === undefined) return;
    dragged = { key, from, to: from };
    setHeld(key);
    haptic.medium();
  }

  function makeRoom(by: number) {
    if (!dragged) return;
    const { from, to: before } = dragged;
    const to = inRange(from + by);
    if (to === before) return;
    dragged.to = to;
    haptic.select();
    rows().keys.forEach((key, at) => {
      const room = roomAt(at, from, to);
      if (room === roomAt(at, from, before)) return;
      offsets.get(key)?.set(withTiming(room * height.get(), { duration: MAKE_ROOM_MS }));
    });
  }

  function drop(distance: number) {
    if (!dragged) return;
    const { key, from, to } = dragged;
    if (to === from && Math.abs(distance) < MOVED) {
      letGo();
      rows().onHold?.(key);
      return;
    }
    const rest = (to - from) * height.get();
    travel.set(withTiming(rest, { duration: SETTLE_MS }, () => scheduleOnRN(settle)));
  }

  function settle() {
    if (!dragged) return;
    const { from, to } = dragged;
    // A new order lets go of the rows in the same drawing, so that none jumps.
    if (to !== from) rows().onReorder(moved(rows().keys, from, to));
    setTimeout(letGo);
  }

  /** The row stays under the finger, also while the page scrolls beneath. */
  function follow() {
    'worklet';
    const held = finger.get();
    if (!held) return;
    const distance = held.moved + scrolled.get() - scrolledBefore.get();
    travel.set(distance);
    const now = Math.round(distance / height.get());
    if (now === steps.get()) return;
    steps.set(now);
    scheduleOnRN(makeRoom, now);
  }

  /** On the whole column; with a key, on that one row. */
  const pan = (key?: string) =>
    Gesture.Pan()
      .activateAfterLongPress(holdMs)
      // Only the time counts: a finger that scrolls by just the least distance would start a drag at once.
      .minDistance(Number.MAX_SAFE_INTEGER)
      .maxPointers(1)
      .onStart(({ y, absoluteY }) => {
        finger.set({ y: absoluteY, moved: 0 });
        scrolledBefore.set(scrolled.get());
        travel.set(0);
        steps.set(0);
        scheduleOnRN(lift, y, key);
      })
      .onUpdate(({ translationY, absoluteY }) => {
        finger.set({ y: absoluteY, moved: translationY });
        follow();
      })
      .onEnd(() => {
        finger.set(null);
        scheduleOnRN(drop, travel.get());
      })
      .onFinalize((_event, isDone) => {
        if (!isDone) scheduleOnRN(letGo);
      });

  return {
    pan,
    travel,
    finger,
    follow,
    letGo,
    isDragging: () => dragged !== null,
    measure: ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      if (layout.height > 0) height.set(layout.height);
    },
    /** Kept for each row that is drawn. */
    offsetOf: (key: string) => {
      const offset = offsets.get(key) ?? makeMutable(0);
      offsets.set(key, offset);
      return offset;
    },
    /** By keys and screen readers. */
    moveBy: (key: string, by: 1 | -1) => {
      const { keys, onReorder } = rows();
      const from = keys.indexOf(key);
      const to = inRange(from + by);
      if (to !== from) onReorder(moved(keys, from, to));
      announce(`Place ${to + 1} of ${keys.length}`);
    },
  };
}

/** By how many places the row at `at` makes room for one that goes from one place to another. */
function roomAt(at: number, from: number, to: number) {
  if (from < at && at <= to) return -1;
  return to <= at && at < from ? 1 : 0;
}

/** `keys`, with the one at `from` taken out and put back in at `to`. */
function moved(keys: readonly string[], from: number, to: number) {
  const others = keys.filter((_, at) => at !== from);
  return [...others.slice(0, to), ...keys.slice(from, from + 1), ...others.slice(to)];
}
