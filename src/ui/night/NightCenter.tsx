/*
 * Centres its children in the free space; the parent must have height to give, as `flex` claims
 * it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** Empty, loading and failed states. */
export const NightCenter = ({ children }: { children: ReactNode }) => (
  <View style={styles.center}>{children}</View>
);

const styles = StyleSheet.create({
  center: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 32 },
});
