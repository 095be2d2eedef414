import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { RadialGradient, Rect, Stop } from '@/platform/svg';

type Props = { color: string; strong: boolean };

/** The light of a card's stars, from their corner. */
export function StarLight({ color, strong }: Props) {
  // Gradients are found by name in the whole page.
  const id = useId();
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      <Svg width="100%" height="100%">
        <RadialGradient id={id} cx="86%" cy="8%" r="100%">
          <Stop offset={0} stopColor={color} stopOpacity={strong ? 0.38 : 0.16} />
          <Stop offset={0.5} stopColor={color} stopOpacity={strong ? 0.14 : 0.06} />
          <Stop offset={1} stopColor={color} stopOpacity={strong ? 0.06 : 0} />
        </RadialGradient>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}
