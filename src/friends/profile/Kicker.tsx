/*
 * Draws a short upper-case heading that is exposed as a header; `dark` lays the night colour over
 * the muted tone, since later styles win.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { onNight } from './onNight';

/** The small heading of a tile. */
export const Kicker = ({ text, dark }: { text: string; dark?: boolean }) => (
  <Text
    size={11.5}
    weight="bold"
    tone="muted"
    accessibilityRole="header"
    style={[styles.kicker, dark && { color: onNight.soft }]}
  >
    {text}
  </Text>
);

const styles = StyleSheet.create({ kicker: { textTransform: 'uppercase', letterSpacing: 0.7 } });
