import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { LinearGradient, Rect, Stop } from '@/platform/svg';

/** Behind an event's head: the last warmth of a day, going into violet. */
export function EveningLight() {
  // Gradients are found by name in the whole page.
  const id = useId();
  return (
    <View aria-hidden style={StyleSheet.absoluteFill}>
      <Svg width="100%" height="100%">
        <LinearGradient id={id} x1="7%" y1="25%" x2="93%" y2="75%">
          <Stop offset={0} stopColor="#3d2314" />
          <Stop offset={1} stopColor="#2c1a3d" />
        </LinearGradient>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}
