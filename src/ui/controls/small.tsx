/*
 * Small pieces without state of their own that draw themselves in the theme's colours.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useTheme } from '../theme';
import { Text } from './Text';

/**
 * The inset shortens the line from the left alone; the right end stays at the edge.
 */
export function Divider({ inset = 0 }: { inset?: number }) {
  const { c } = useTheme();
  return <View style={{ height: StyleSheet.hairlineWidth, marginLeft: inset, backgroundColor: c.line }} />;
}

/**
 * Without a colour given, it follows the accent of the current theme.
 */
export function Spinner({ color }: { color?: string }) {
  const { c } = useTheme();
  return <ActivityIndicator color={color ?? c.accent} />;
}

/** A heading over a group of rows. */
export function SectionLabel({ children }: { children: ReactNode }) {
  return (
    <Text size={12} weight="bold" tone="muted" accessibilityRole="header" style={styles.section}>
      {children}
    </Text>
  );
}

/**
 * The capitals come from the style, so callers pass a heading in ordinary spelling.
 */
const styles = StyleSheet.create({
  section: {
    textTransform: 'uppercase',
    letterSpacing: 0.7,
    paddingHorizontal: 20,
    paddingTop: 18,
    paddingBottom: 8,
  },
});
