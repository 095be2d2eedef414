/*
 * Shows a tip above its parent and publishes its own measured height in `useTabTip`, so that other
 * layout can take account of it. The height is written on each layout pass and goes back to 0 on
 * unmount. The bubble keeps no state about being dismissed: "Got it" just calls `onDone`, and the
 * parent decides.
 */
import { useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { Text } from '@/ui/controls';
import { useTabTip } from '@/ui/layout';
import { N } from '@/ui/night/palette';

/** Stands on the tab bar, and points at its button for the constellations. */
export const TipBubble = ({ onDone }: { onDone: () => void }) => {
  // Only the cleanup matters here. Without it the last height would stay in the store after the
  // tip has gone.
  useEffect(() => () => useTabTip.setState({ height: 0 }), []);
  return (
    <Animated.View
      entering={FadeIn.duration(240)}
      pointerEvents="box-none"
      onLayout={({ nativeEvent }) => useTabTip.setState({ height: nativeEvent.layout.height })}
      style={styles.place}
    >
      <View accessibilityRole="alert" style={styles.bubble}>
        <Text size={14} style={styles.text}>
          <Text size={14} weight="bold" tone="accent">
            Tip:
          </Text>{' '}
          Hold Constellations (or swipe up on it) for your nebula dock.
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Got it, hide this tip"
          hitSlop={6}
          onPress={onDone}
          style={({ pressed }) => [styles.done, pressed && styles.pressed]}
        >
          <Text size={14} weight="bold" tone="accent">
            Got it
          </Text>
        </Pressable>
      </View>
      <View style={styles.pointer} />
    </Animated.View>
  );
};

/**
 * With tab widths of 1, 1, 1, 1.25 and 1, the fourth centre is at 3.625 of 5.25, which is 69%; the
 * margin of -6 centres the 12-wide square on it. At `bottom: 6` its middle lies 12 up, on the
 * bubble's lower edge, as `place` pads by 12. Turned by 45 degrees, its right and bottom borders
 * form the downward tip.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', right: 0, bottom: '100%', left: 0, zIndex: 1, paddingBottom: 12 },
  bubble: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginHorizontal: 12,
    paddingLeft: 16,
    paddingRight: 6,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: N.edge,
    backgroundColor: N.card,
    boxShadow: '0 8px 24px rgba(0,0,0,0.35)',
  },
  text: { flex: 1, paddingVertical: 12, lineHeight: 20 },
  done: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 10 },
  pressed: { opacity: 0.7 },
  /** The middle of the fourth of five tabs, which is a quarter wider than the others. */
  pointer: {
    position: 'absolute',
    bottom: 6,
    left: '69%',
    width: 12,
    height: 12,
    marginLeft: -6,
    borderRightWidth: 1,
    borderBottomWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.card,
    transform: [{ rotate: '45deg' }],
  },
});
