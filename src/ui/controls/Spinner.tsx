/*
 * Shows the platform's activity indicator, in the accent colour unless given another.
 */
import { ActivityIndicator } from 'react-native';
import { useTheme } from '../theme';

export function Spinner({ color }: { color?: string }) {
  const { c } = useTheme();
  return <ActivityIndicator color={color ?? c.accent} />;
}
