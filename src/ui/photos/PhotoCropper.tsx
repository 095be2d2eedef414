/*
 * Shows a photo under a fixed cut-out, lets the user drag and zoom it, and hands back the square
 * of the photo beneath the cut-out, or null on Cancel. The image is laid out at its size for zoom
 * 1, and the gestures change only shared zoom and offset values, which an animated style turns
 * into a transform. Choose passes those same values to `cropRect`, so what is seen and what is cut
 * come from one state.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { FadeIn, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SystemBars } from '@/platform/SystemBars';
import { Text } from '../controls';
import { baseScale, circleFor, cropRect, hold, MAX_ZOOM } from './cropGeometry';
import type { CropperProps } from './cropSquare';

export function PhotoCropper({ photo, onDone }: CropperProps) {
  const insets = useSafeAreaInsets();
  const windowWidth = useWindowDimensions().width;
  // Worked out once and kept, because the offsets are held in points against this size; a circle
  // that followed the window's width would no longer fit them.
  const [circle] = useState(() => circleFor(windowWidth));
  const radius = circle * photo.corners;
  const scale = baseScale(photo, circle);
  // A photo of 3000 by 2000 with a circle of 358 has a scale of 0.179, so it's laid out as 537 by
  // 358 points.
  const w = photo.width * scale;
  const h = photo.height * scale;
  const { zoom, tx, ty, gesture } = useCropGestures(w, h, circle);
  // Moving stands before scaling, so the offsets stay in screen points at every zoom, as `hold`
  // and `cropRect` count them.
  const moved = useAnimatedStyle(() => ({
    transform: [{ translateX: tx.get() }, { translateY: ty.get() }, { scale: zoom.get() }],
  }));

  return (
    <Animated.View
      entering={FadeIn.duration(160)}
      role="dialog"
      aria-modal
      accessibilityLabel="Move and scale"
      style={[
        styles.screen,
        {
          paddingTop: insets.top,
          paddingBottom: insets.bottom,
          paddingLeft: insets.left,
          paddingRight: insets.right,
        },
      ]}
    >
      <SystemBars ink="light" />
      <View style={styles.header}>
        <HeaderButton label="Cancel" onPress={() => onDone(null)} />
        <Text size={17} weight="bold" numberOfLines={1} accessibilityRole="header" style={styles.title}>
          Move and scale
        </Text>
        <HeaderButton
          label="Choose"
          main
          onPress={() => onDone(cropRect(photo, circle, zoom.get(), tx.get(), ty.get()))}
        />
      </View>
      <GestureDetector gesture={gesture}>
        <View style={styles.area}>
          <Animated.View pointerEvents="none" style={moved}>
            <Image source={photo.uri} style={{ width: w, height: h }} />
          </Animated.View>
          <View style={styles.mask}>
            <View
              style={[
                styles.shade,
                { width: circle + 2 * SHADE, height: circle + 2 * SHADE, borderRadius: radius + SHADE },
              ]}
            />
            <View style={[styles.ring, { width: circle, height: circle, borderRadius: radius }]} />
          </View>
        </View>
      </GestureDetector>
      <Text size={13} style={styles.hint}>
        Drag to move · pinch or double-tap to zoom
      </Text>
    </Animated.View>
  );
}

function useCropGestures(w: number, h: number, circle: number) {
  const zoom = useSharedValue(1);
  const tx = useSharedValue(0);
  const ty = useSharedValue(0);
  // Pan writes only x and y here and pinch only zoom, each keeping the rest, because both can be
  // under way at once.
  const start = useSharedValue({ x: 0, y: 0, zoom: 1 });
  const pan = Gesture.Pan()
    .onStart(() => start.set({ ...start.get(), x: tx.get(), y: ty.get() }))
    .onUpdate((event) => {
      // The translation counts from the start of the drag, so it's added to the offset saved then;
      // added to the current one, earlier movement would count again.
      tx.set(hold(start.get().x + event.translationX, w, zoom.get(), circle));
      ty.set(hold(start.get().y + event.translationY, h, zoom.get(), circle));
    });
  const pinch = Gesture.Pinch()
    .onStart(() => start.set({ ...start.get(), zoom: zoom.get() }))
    .onUpdate((event) => {
      zoom.set(Math.min(MAX_ZOOM, Math.max(1, start.get().zoom * event.scale)));
      // Zooming out leaves less room, so the offsets are held anew: 537 points wide over a circle
      // of 358, an offset of 300 fits at zoom 2, but is drawn back to 89.5 at zoom 1.
      tx.set(hold(tx.get(), w, zoom.get(), circle));
      ty.set(hold(ty.get(), h, zoom.get(), circle));
    });
  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    .onEnd(() => {
      // A zoom of 1.03 still counts as none and goes to 2, while 1.4 goes back to 1.
      const target = zoom.get() > 1.05 ? 1 : 2;
      zoom.set(withTiming(target));
      // Held for the target zoom, since `zoom` has only begun its way there and would give the
      // wrong room.
      tx.set(withTiming(hold(tx.get(), w, target, circle)));
      ty.set(withTiming(hold(ty.get(), h, target, circle)));
    });
  return { zoom, tx, ty, gesture: Gesture.Simultaneous(pan, pinch, doubleTap) };
}

function HeaderButton({ label, main, onPress }: { label: string; main?: boolean; onPress: () => void }) {
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.button}>
      <Text size={17} weight={main ? 'bold' : 'regular'} style={{ color: main ? '#FFB347' : '#FFFFFF' }}>
        {label}
      </Text>
    </Pressable>
  );
}

/** How far the darkening reaches around the circle: past the edge of any screen. */
const SHADE = 1500;

/**
 * The shade is a border around an empty middle: its box is wider than the circle by twice the
 * border, and its radius larger by one border, which leaves a hole of just the circle's size and
 * corners. The mask takes no touches, so they reach the gesture area beneath.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
  header: { height: 56, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  button: { minHeight: 48, justifyContent: 'center', paddingHorizontal: 16 },
  title: { color: '#FFFFFF', flexShrink: 1 },
  area: { flex: 1, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  mask: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  shade: { position: 'absolute', borderWidth: SHADE, borderColor: 'rgba(0,0,0,0.55)' },
  ring: { borderWidth: 2, borderColor: 'rgba(255,255,255,0.9)' },
  hint: { color: 'rgba(255,255,255,0.7)', textAlign: 'center', paddingVertical: 14 },
});
