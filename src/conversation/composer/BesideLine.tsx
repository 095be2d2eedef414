import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';

/** Of the composer's text. */
export const LINE = 22;
/** Over and under the text, and as much again around the part of a long one that can be seen. */
export const GAP = 5;
export const FRAME = 1.5;

type Props = { children: ReactNode /** Of the field's frame. */; outside?: boolean };

/** Keeps a button in the middle of the field's last line, however large the user's letters are. */
export const BesideLine = ({ children, outside }: Props) => (
  <View style={styles.row}>
    <Text aria-hidden style={[styles.line, outside && styles.outside]}>
      {'\u200b'}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  line: { width: 0, lineHeight: LINE, paddingVertical: 2 * GAP },
  outside: { paddingVertical: 2 * GAP + FRAME },
});
