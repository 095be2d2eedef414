import { useEffect, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { Easing, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { pressNothing } from '@/platform/buttons';
import { useReduceMotion } from '../motion';

const SLIDE_MS: readonly [coming: number, leaving: number] = [260, 200];

/** How far a sheet is closed, from 0 to 1, and whether there is anything to draw: it stays until it has left. */
export function useSlide(open: boolean, [coming, leaving] = SLIDE_MS) {
  const still = useReduceMotion((s) => s.on);
  const [shown, setShown] = useState(open);
  const closed = useSharedValue(1);
  if (open && !shown) setShown(true);

  useEffect(() => {
    const timing = { duration: still ? 0 : open ? coming : leaving, easing: Easing.out(Easing.cubic) };
    closed.set(
      withTiming(open ? 0 : 1, timing, (finished) => {
        if (finished && !open) scheduleOnRN(setShown, false);
      }),
    );
  }, [open, still, closed, coming, leaving]);
  return { shown, closed };
}

/** Most of a screen's sheets are never opened, and until then a phone has nothing to prepare for them. */
export function useWasOpen(open: boolean) {
  const [wasOpen, setWasOpen] = useState(open);
  if (open && !wasOpen) setWasOpen(true);
  return wasOpen;
}

/** What a sheet is about, and while it leaves, what it was about. With a new `key`, it begins anew each time. */
export function useOpening<About>(about: About | null) {
  const [last, setLast] = useState({ about, key: 0 });
  if (about !== null && about !== last.about) setLast({ about, key: last.key + 1 });
  return last;
}

export const useLastShown = <About>(about: About | null) => useOpening(about).about;

type Drag = {
  onClose: () => void;
  /** For a sheet that can grow. */
  onPullUp?: () => void;
  /** How far the finger moves before the sheet follows. */
  slack: number;
  /** Beyond this distance, or speed per second, letting go closes the sheet. */
  far: number;
  fast: number;
};

/** Lets a finger pull the sheet down, and up where it can grow. */
export function useSheetDrag({ onClose, onPullUp, slack, far, fast }: Drag) {
  const offset = useSharedValue(0);
  const start = useSharedValue(0);
  const grows = onPullUp !== undefined;
  const pan = Gesture.Pan()
    .activeOffsetY(grows ? [-slack, slack] : slack)
    .onBegin((event) => start.set(event.absoluteY))
    .onStart(() => scheduleOnRN(pressNothing))
    .onUpdate((event) => {
      const moved = event.absoluteY - start.get();
      offset.set(moved > 0 ? moved : grows ? 0.4 * moved : 0);
    })
    .onEnd((event) => {
      const moved = event.absoluteY - start.get();
      if (moved > far || event.velocityY > fast) scheduleOnRN(onClose);
      else if (onPullUp && (moved < -50 || event.velocityY < -700)) scheduleOnRN(onPullUp);
    })
    .onFinalize(() => offset.set(withTiming(0, { duration: 160 })));
  return { pan, offset };
}
