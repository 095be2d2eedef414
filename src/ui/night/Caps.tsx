/*
 * Draws a small, bold heading in spaced capitals.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '../controls';

type Props = { children: ReactNode; color?: string; style?: StyleProp<ViewStyle> };

export function Caps({ children, color, style }: Props) {
  // `style` reaches only the outer View, so it can place the heading but not restyle its letters.
  // Without `color`, the muted tone stays.
  return (
    <View style={style}>
      <Text size={12} weight="bold" tone="muted" style={[styles.caps, color !== undefined && { color }]}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  caps: { textTransform: 'uppercase', letterSpacing: 0.96 },
});
