/*
 * Shows my camera as a small picture that can be dragged. Its place lives in shared values: a drag
 * moves them by the finger's way from where it began, and letting go springs them to one of four
 * corners worked out from the window, the insets and the space that the caller keeps free.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CallVideo } from '@/platform/CallVideo';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { useWindowSize } from '@/platform/windowSize';

type Props = {
  track: CallVideoTrack;
  mirror: boolean;
  /** How far it stays from the top and the foot of the window. */
  top: number;
  bottom: number;
  landscape: boolean;
};

const EDGE = 14;

/** My own camera, small above the other's video. Dragged anywhere, it springs to the nearest corner. */
export function SelfPip({ track, mirror, top, bottom, landscape }: Props) {
  const window = useWindowSize();
  const insets = useSafeAreaInsets();
  // A window whose shorter side is at least 700 gets a bigger picture: upright 172.8 by 307.2
  // instead of 108 by 192.
  const scale = Math.min(window.width, window.height) >= 700 ? 1.6 : 1;
  const [width, height] = landscape ? [192 * scale, 108 * scale] : [108 * scale, 192 * scale];
  const left = insets.left + EDGE;
  const right = window.width - insets.right - width - EDGE;
  const foot = window.height - bottom - height;

  const x = useSharedValue(right);
  const y = useSharedValue(top);
  const start = useSharedValue({ x: right, y: top });
  // When the right or top place changes, as on turning the phone, the picture jumps back to the
  // upper right, wherever it was dragged. A change of `bottom` alone doesn't move it.
  useEffect(() => {
    x.set(right);
    y.set(top);
  }, [x, y, right, top]);

  const drag = Gesture.Pan()
    .onStart(() => start.set({ x: x.get(), y: y.get() }))
    .onUpdate((event) => {
      x.set(start.get().x + event.translationX);
      y.set(start.get().y + event.translationY);
    })
    .onEnd((event) => {
      // The picture's middle decides, not the finger. In a window 400 wide without insets, a drag
      // of -150 from 278 puts the middle at 128 + 54 = 182, left of 200, so it springs to 14.
      const middleX = start.get().x + event.translationX + width / 2;
      const middleY = start.get().y + event.translationY + height / 2;
      x.set(withSpring(middleX < window.width / 2 ? left : right));
      y.set(withSpring(middleY < window.height / 2 ? top : foot));
    });
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }, { translateY: y.get() }] }));

  return (
    <GestureDetector gesture={drag}>
      <Animated.View
        accessible
        accessibilityRole="image"
        accessibilityLabel="Your camera (drag to move)"
        style={[styles.box, { width, height }, moved]}
      >
        <CallVideo track={track} contain mirror={mirror} zOrder={1} style={styles.video} />
      </Animated.View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    left: 0,
    top: 0,
    borderRadius: 16,
    overflow: 'hidden',
    backgroundColor: '#20262B',
    boxShadow: '0 6px 20px rgba(0,0,0,0.45)',
    cursor: 'pointer',
  },
  video: { ...StyleSheet.absoluteFill },
});
