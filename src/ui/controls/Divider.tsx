/*
 * Draws the thinnest line the screen can show, starting inset from the left.
 */
import { StyleSheet, View } from 'react-native';
import { useTheme } from '../theme';

export function Divider({ inset = 0 }: { inset?: number }) {
  const { c } = useTheme();
  return <View style={{ height: StyleSheet.hairlineWidth, marginLeft: inset, backgroundColor: c.line }} />;
}
