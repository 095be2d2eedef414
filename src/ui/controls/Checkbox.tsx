import type { ReactNode } from 'react';
import { type AccessibilityProps, Pressable, StyleSheet, View } from 'react-native';
import { Tick } from './Tick';

type Props = AccessibilityProps & {
  value: boolean;
  onChange: (value: boolean) => void;
  /** What is agreed to. */
  children?: ReactNode;
  /** What a screen reader says, where the text stands beside the box because it holds links. */
  label?: string;
};

export function Checkbox({ value, onChange, children, label, ...described }: Props) {
  return (
    <Pressable
      {...described}
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={value}
      onPress={() => onChange(!value)}
      style={styles.row}
    >
      <View style={styles.box}>
        <Tick value={value} />
      </View>
      {children !== undefined && <View style={styles.label}>{children}</View>}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, minHeight: 44, paddingVertical: 6 },
  box: { marginTop: 1 },
  label: { flex: 1 },
});
