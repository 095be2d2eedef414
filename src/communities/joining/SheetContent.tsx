import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

/** What scrolls in a sheet, from edge to edge: the frame of a field glows beyond it. */
export const SheetContent = ({ children }: { children: ReactNode }) => (
  <ScrollView keyboardShouldPersistTaps="handled" style={styles.wide} contentContainerStyle={styles.column}>
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({
  wide: { marginHorizontal: -18 },
  column: { gap: 18, paddingHorizontal: 18, paddingTop: 4, paddingBottom: 18 },
});
