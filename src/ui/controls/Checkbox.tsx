import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '../Icon';
import { useTheme } from '../theme';

type Props = {
  value: boolean;
  onChange: (value: boolean) => void;
  /** What is agreed to. */
  children?: ReactNode;
  /** What a screen reader says, where the text stands beside the box because it holds links. */
  label?: string;
};

export function Checkbox({ value, onChange, children, label }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={value}
      onPress={() => onChange(!value)}
      style={styles.row}
    >
      <View
        style={[styles.box, value ? { backgroundColor: c.accent } : { borderWidth: 2, borderColor: c.muted }]}
      >
        {value && <Icon name="check" size={14} color={c.accentInk} strokeWidth={3.4} />}
      </View>
      {children !== undefined && <View style={styles.label}>{children}</View>}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, minHeight: 44, paddingVertical: 6 },
  box: {
    width: 20,
    height: 20,
    marginTop: 1,
    borderRadius: 3,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { flex: 1 },
});
