import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from './controls';

type Props = {
  title: string;
  /** What the tab offers as a whole. */
  right?: ReactNode;
};

/** The name of a tab, in the same place on each: whoever goes from one to the next sees only what lies below change. */
export const TabTitle = ({ title, right }: Props) => (
  <View style={styles.row}>
    <Text display size={28} accessibilityRole="header" style={styles.title}>
      {title}
    </Text>
    {right}
  </View>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 48,
    flexDirection: 'row',
    // In large text.
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  title: { flexShrink: 1 },
});
