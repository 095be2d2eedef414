/*
 * Draws a rounded, coloured square with a short label in its middle.
 */
import { StyleSheet, View } from 'react-native';
import { colorsFor } from '@/rules';
import { Text } from '../controls';

type Props = { label: string; size: number; radius: number; color?: string };

export function Tile({ label, size, radius, color }: Props) {
  // A given colour is paired with white ink, so it has to be dark enough to read on. The label is
  // 30% of the size, 12 in a tile of 40, and ignores the font scale.
  const [fill, ink] = color === undefined ? colorsFor(label) : [color, '#ffffff'];
  return (
    <View
      style={[styles.centred, { width: size, height: size, borderRadius: radius, backgroundColor: fill }]}
    >
      <Text
        display
        weight="bold"
        size={Math.round(size * 0.3)}
        allowFontScaling={false}
        style={{ color: ink }}
      >
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
});
