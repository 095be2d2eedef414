import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { RadialGradient, Rect, Stop } from 'react-native-svg';

/** The light of a card's stars, from their corner. A gradient, because a blurred shadow takes a browser's time. */
export function StarLight({ color }: { color: string }) {
  // Gradients are found by name in the whole page.
  const id = useId();
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      <Svg width="100%" height="100%">
        <RadialGradient id={id} cx="88%" cy="10%" r="95%">
          <Stop offset={0} stopColor={color} />
          <Stop offset={1} stopColor={color} stopOpacity={0.15} />
        </RadialGradient>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}
