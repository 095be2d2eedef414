import { useEffect, useRef, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import {
  Easing,
  ReduceMotion,
  useSharedValue,
  type WithTimingConfig,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Attachment } from '@/core/records';
import type { ViewerPhoto } from '@/rules/photoViewer';
import { CLOSE_EASE, CLOSE_MS, OPEN_EASE, OPEN_MS, reduceMotion } from '@/ui/motion';
import { type Frame, openedFromFrame } from './openedFrom';

const MAX_ZOOM = 5;
const MIN_ZOOM = 0.8;
const DOUBLE_TAP_ZOOM = 2.5;
/** A photo larger than this is zoomed: a drag moves it, and doesn't turn the page. */
const ZOOMED = 1.01;
const SETTLE_MS = 160;
const CLOSES_AFTER = 120;
const CLOSES_FASTER_THAN = 900;
const TURNS_FASTER_THAN = 400;

const opening: WithTimingConfig = { duration: OPEN_MS, easing: OPEN_EASE };
/** These fade, which is no motion that anybody asks to be spared. */
const fading = (duration: number): WithTimingConfig => ({ duration, reduceMotion: ReduceMotion.Never });

/** What a drag does, once it's clear. */
const UNDECIDED = 0;
const MOVES = 1;
const TURNS = 2;
const DROPS = 3;
const PINCHES = 4;

/** How large a photo is drawn in its box. One that doesn't know its size fills it. */
export function fitted(photo: Attachment | undefined, boxWidth: number, boxHeight: number) {
  const ratio = photo?.width && photo.height ? photo.width / photo.height : boxWidth / boxHeight;
  const width = Math.min(boxWidth, boxHeight * ratio);
  return { width, height: width / ratio };
}

type Options = {
  photos: readonly ViewerPhoto<Attachment>[];
  start: number;
  width: number;
  height: number;
  /** Of the box in which photos stand, in the middle of the window. */
  boxHeight: number;
  onClose: () => void;
};

export type ViewerMotion = ReturnType<typeof useViewerMotion>['motion'];

/** Everything in the viewer that moves. Fingers change shared values, and nothing is drawn anew for them. */
export function useViewerMotion({ photos, start, width, height, boxHeight, onClose }: Options) {
  const [index, setIndex] = useState(start);
  const count = photos.length;
  const drawn = fitted(photos[index]?.photo, width, boxHeight);
  const shown = useSharedValue(0);
  const drop = useSharedValue(0);
  /** The page in the middle of the window: 2.5 is half way from the third photo to the fourth. */
  const place = useSharedValue(start);
  const scale = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  /** The tapped picture in the chat, while the photo grows out of it or goes back into it. */
  const from = useSharedValue<Frame | null>(null);
  const does = useSharedValue(UNDECIDED);
  const since = useSharedValue({ x: 0, y: 0, scale: 1, place: 0 });

  const holdX = (offset: number, zoom: number) => {
    'worklet';
    const limit = Math.max(0, (drawn.width * zoom - width) / 2);
    return Math.min(limit, Math.max(-limit, offset));
  };
  const holdY = (offset: number, zoom: number) => {
    'worklet';
    const limit = Math.max(0, (drawn.height * zoom - boxHeight) / 2);
    return Math.min(limit, Math.max(-limit, offset));
  };
  const zoomTo = (zoom: number, toX: number, toY: number, how: WithTimingConfig) => {
    'worklet';
    scale.set(withTiming(zoom, how));
    x.set(withTiming(holdX(toX, zoom), how));
    y.set(withTiming(holdY(toY, zoom), how));
  };
  /** Leaves what is under a point of the window where it is. */
  const zoomAround = (pointX: number, pointY: number, zoom: number) => {
    'worklet';
    const ratio = zoom / scale.get();
    const [fromX, fromY] = [pointX - width / 2, pointY - height / 2];
    x.set(fromX - (fromX - x.get()) * ratio);
    y.set(fromY - (fromY - y.get()) * ratio);
    scale.set(zoom);
  };

  useEffect(() => {
    if (reduceMotion()) {
      shown.set(withTiming(1, fading(150)));
      return;
    }
    openedFromFrame().then((frame) => {
      from.set(frame);
      shown.set(withTiming(1, opening));
    });
  }, [shown, from]);

  const isClosing = useRef(false);
  /** Only the first request counts. `then` runs once the viewer is gone. */
  const close = async (then?: () => void) => {
    if (isClosing.current) return;
    isClosing.current = true;
    const less = reduceMotion();
    const frame = less || index !== start ? null : await openedFromFrame();
    const ending = less
      ? fading(120)
      : { duration: CLOSE_MS, easing: frame ? Easing.out(Easing.quad) : CLOSE_EASE };
    const finish = () => {
      onClose();
      then?.();
    };
    from.set(frame);
    if (frame) {
      drop.set(withTiming(0, ending));
      zoomTo(1, 0, 0, ending);
    }
    shown.set(
      withTiming(0, ending, () => {
        scheduleOnRN(finish);
      }),
    );
  };

  const turnTo = (wanted: number, animated = !reduceMotion()) => {
    const next = Math.min(count - 1, Math.max(0, wanted));
    if (next === index) return;
    setIndex(next);
    scale.set(1);
    x.set(0);
    y.set(0);
    // From further away only the last step is seen: the photos between aren't there.
    if (animated && Math.abs(next - place.get()) > 1) place.set(next - Math.sign(next - place.get()));
    place.set(animated ? withTiming(next, { duration: OPEN_MS }) : next);
  };

  const pan = Gesture.Pan()
    .minDistance(4)
    .onStart(() => {
      if (does.get() === PINCHES) return;
      does.set(scale.get() > ZOOMED ? MOVES : UNDECIDED);
      since.set({ x: 0, y: 0, scale: scale.get(), place: place.get() });
    })
    .onChange(({ translationX, translationY, changeX, changeY }) => {
      if (does.get() === UNDECIDED) {
        if (Math.abs(translationY) >= 12) does.set(DROPS);
        else if (Math.abs(translationX) >= 14) does.set(TURNS);
        since.set({ ...since.get(), x: translationX, y: translationY });
      }
      if (does.get() === MOVES) {
        x.set(holdX(x.get() + changeX, scale.get()));
        y.set(holdY(y.get() + changeY, scale.get()));
      } else if (does.get() === TURNS) {
        const next = since.get().place - (translationX - since.get().x) / width;
        const inside = Math.min(count - 1, Math.max(0, next));
        // Past the first and the last photo it follows the finger only a little.
        place.set(inside + (next - inside) * 0.3);
      } else if (does.get() === DROPS) drop.set(Math.max(0, translationY - since.get().y));
    })
    .onFinalize(({ velocityX = 0, velocityY = 0 }) => {
      const did = does.get();
      if (did === PINCHES) return;
      does.set(UNDECIDED);
      if (did === DROPS) {
        if (drop.get() > CLOSES_AFTER || velocityY > CLOSES_FASTER_THAN) scheduleOnRN(close);
        else drop.set(withSpring(0, { damping: 20, stiffness: 220, mass: 1 }));
      } else if (did === TURNS) {
        const first = Math.round(since.get().place);
        const flung = Math.abs(velocityX) > TURNS_FASTER_THAN ? first - Math.sign(velocityX) : place.get();
        const next = Math.min(count - 1, first + 1, Math.max(0, first - 1, Math.round(flung)));
        place.set(
          withSpring(next, {
            damping: 34,
            stiffness: 300,
            mass: 1,
            velocity: -velocityX / width,
            overshootClamping: true,
          }),
        );
        scheduleOnRN(setIndex, next);
      }
    });

  const settle = () => {
    'worklet';
    zoomTo(Math.max(1, scale.get()), x.get(), y.get(), { duration: SETTLE_MS });
  };
  const pinch = Gesture.Pinch()
    .onStart(({ focalX, focalY }) => {
      does.set(PINCHES);
      drop.set(withTiming(0));
      place.set(withTiming(Math.round(place.get())));
      since.set({ ...since.get(), x: focalX, y: focalY, scale: scale.get() });
    })
    .onUpdate((event) => {
      const { x: lastX, y: lastY, scale: base } = since.get();
      // Two fingers also move the photo.
      x.set(x.get() + event.focalX - lastX);
      y.set(y.get() + event.focalY - lastY);
      since.set({ ...since.get(), x: event.focalX, y: event.focalY });
      zoomAround(event.focalX, event.focalY, Math.min(MAX_ZOOM, Math.max(MIN_ZOOM, base * event.scale)));
    })
    .onFinalize(() => {
      if (does.get() !== PINCHES) return;
      settle();
      does.set(scale.get() > ZOOMED ? MOVES : UNDECIDED);
    });

  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    .maxDistance(12)
    .onEnd((event) => {
      if (scale.get() > ZOOMED) return zoomTo(1, 0, 0, opening);
      const by = DOUBLE_TAP_ZOOM - 1;
      zoomTo(DOUBLE_TAP_ZOOM, (width / 2 - event.x) * by, (height / 2 - event.y) * by, opening);
    });

  /** With a wheel. */
  const zoomBy = (factor: number, pointX: number, pointY: number) => {
    zoomAround(pointX, pointY, Math.min(MAX_ZOOM, Math.max(1, scale.get() * factor)));
    x.set(holdX(x.get(), scale.get()));
    y.set(holdY(y.get(), scale.get()));
  };

  return {
    index,
    turnTo,
    zoomBy,
    close,
    gesture: Gesture.Simultaneous(doubleTap, pan, pinch),
    motion: { shown, drop, place, scale, x, y, from, middle: height / 2 },
  };
}
