/*
 * Draws small muted text in capitals as a heading.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from './Text';

/** A heading over a group of rows. */
export function SectionLabel({ children }: { children: ReactNode }) {
  // The header role makes Text add a heading level, which is 2 here because display isn't set.
  return (
    <Text size={12} weight="bold" tone="muted" accessibilityRole="header" style={styles.section}>
      {children}
    </Text>
  );
}

/**
 * The capitals are a matter of style; the children are passed on as written.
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
