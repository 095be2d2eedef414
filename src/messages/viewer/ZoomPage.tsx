/*
 * Draws one page of the photo viewer in three nested animated views. The outermost puts the page
 * beside its neighbours, the next grows it out of the tapped picture, and the innermost zooms and
 * moves it. All three read shared values from useViewerMotion, so a drag needs no new render.
 * Within them the full photo lies over its preview.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { FadeIn, useAnimatedStyle } from 'react-native-reanimated';
import type { Attachment } from '@/core/records';
import { Spinner, Text } from '@/ui/controls';
import { Photo } from '../attachments/Photo';
import { fitted, type ViewerMotion } from './useViewerMotion';

type Props = {
  conversationId: string;
  photo: Attachment;
  /** Its place among the photos. */
  at: number;
  /** It is the page in the middle, which can be zoomed. */
  active: boolean;
  width: number;
  boxHeight: number;
  motion: ViewerMotion;
};

/** One photo as large as its box, beside the page before it. */
export function ZoomPage({ conversationId, photo, at, active, width, boxHeight, motion }: Props) {
  // Follows the full photo alone; a loaded preview doesn't end the wait. The spinner and the
  // message are drawn first, and so lie beneath both pictures.
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  const drawn = fitted(photo, width, boxHeight);
  const { place, scale, x, y, shown, from } = motion;
  // With place at 2.5 and a width of 400, page 3 stands 200 to the right and page 2 as far to the
  // left.
  const placed = useAnimatedStyle(() => ({ transform: [{ translateX: (at - place.get()) * width }] }));
  // There is one set of zoom values for the whole viewer, so the neighbours must ignore it or they
  // would zoom along.
  const zoomed = useAnimatedStyle(() => ({
    transform: active ? [{ translateX: x.get() }, { translateY: y.get() }, { scale: scale.get() }] : [],
  }));
  /** Out of the tapped picture, whose cropped part grows until all of the photo is seen. */
  const grown = useAnimatedStyle(() => {
    const frame = active ? from.get() : null;
    const part = shown.get();
    // Fully open, nothing may be clipped, or a zoomed photo would be cut off at its box.
    if (!frame || part >= 1) {
      return { width, height: boxHeight, overflow: 'visible', borderRadius: 0, transform: [] };
    }
    // The larger ratio makes the photo cover the frame. A photo drawn 400 by 300 and a frame of
    // 100 by 100 give 1/3: a part of 300 by 300 is seen, scaled down to 100 by 100.
    const small = Math.max(frame.width / drawn.width, frame.height / drawn.height);
    const between = (first: number, last: number) => first + (last - first) * part;
    // Sizes and radius are divided by small because the scale below shrinks them again. The shifts
    // run from the frame's centre to the window's: a frame at x 20, 100 wide, in a window of 400
    // starts at 70 - 200 = -130.
    return {
      width: between(frame.width / small, width),
      height: between(frame.height / small, boxHeight),
      overflow: 'hidden',
      borderRadius: between(14 / small, 0),
      transform: [
        { translateX: between(frame.x + frame.width / 2 - width / 2, 0) },
        { translateY: between(frame.y + frame.height / 2 - motion.middle, 0) },
        { scale: between(small, 1) },
      ],
    };
  });
  // The same box and fit for both, so the full photo lands exactly on its preview.
  const shared = { conversationId, photo, fit: 'contain', style: StyleSheet.absoluteFill } as const;
  return (
    <Animated.View aria-hidden={!active} style={[StyleSheet.absoluteFill, styles.centred, placed]}>
      <Animated.View style={[styles.centred, grown]}>
        <Animated.View style={[{ width, height: boxHeight }, zoomed]}>
          {state !== 'shown' && (
            <Animated.View entering={FadeIn.delay(500)} style={[StyleSheet.absoluteFill, styles.centred]}>
              {state === 'loading' ? (
                <Spinner color="#FFFFFF" />
              ) : (
                <Text style={styles.failed}>This photo can't be shown.</Text>
              )}
            </Animated.View>
          )}
          <Photo {...shared} variant="preview" />
          <Photo
            {...shared}
            variant="full"
            label={photo.name}
            onLoad={() => setState('shown')}
            onError={() => setState('failed')}
          />
        </Animated.View>
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  failed: { color: 'rgba(255,255,255,0.7)' },
});
