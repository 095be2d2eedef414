import { type ReactNode, useRef } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { reduceMotion } from '@/ui/motion';

type Props = {
  children: ReactNode;
  gap?: number;
  /** A choice has added something at the end. It comes into sight: below the sheet's edge, nobody would look for it. */
  isLonger?: boolean;
};

/** What scrolls in a sheet, from edge to edge: the frame of a field glows beyond it. */
export function SheetContent({ children, gap = 18, isLonger = false }: Props) {
  const scroller = useRef<ScrollView>(null);
  const wasLonger = useRef(isLonger);
  return (
    <ScrollView
      ref={scroller}
      keyboardShouldPersistTaps="handled"
      onContentSizeChange={() => {
        if (isLonger && !wasLonger.current) scroller.current?.scrollToEnd({ animated: !reduceMotion() });
        wasLonger.current = isLonger;
      }}
      style={styles.wide}
      contentContainerStyle={[styles.column, { gap }]}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  wide: { marginHorizontal: -18 },
  column: { paddingHorizontal: 18, paddingTop: 4, paddingBottom: 18 },
});
