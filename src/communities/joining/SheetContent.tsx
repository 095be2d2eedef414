import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

/** What scrolls in a sheet, from edge to edge: the frame of a field glows beyond it. */
export const SheetContent = ({ children, gap = 18 }: { children: ReactNode; gap?: number }) => (
  <ScrollView
    keyboardShouldPersistTaps="handled"
    style={styles.wide}
    contentContainerStyle={[styles.column, { gap }]}
  >
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({
  wide: { marginHorizontal: -18 },
  column: { paddingHorizontal: 18, paddingTop: 4, paddingBottom: 18 },
});
