import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '../Icon';
import { useTheme } from '../theme';

type Props = { value: boolean; onChange: (value: boolean) => void; label: string };

export function Switch({ value, onChange, label }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={value}
      hitSlop={8}
      onPress={() => onChange(!value)}
      style={[
        styles.track,
        value
          ? { backgroundColor: c.accent, paddingHorizontal: 4, justifyContent: 'flex-end' }
          : { backgroundColor: c.surface2, borderWidth: 2, borderColor: c.faint, paddingHorizontal: 6 },
      ]}
    >
      {value ? (
        <View style={[styles.on, { backgroundColor: c.accentInk }]}>
          <Icon name="check" size={14} color={c.accent} strokeWidth={3} />
        </View>
      ) : (
        <View style={[styles.off, { backgroundColor: c.faint }]} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  track: { width: 52, height: 32, borderRadius: 16, flexDirection: 'row', alignItems: 'center' },
  on: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  off: { width: 16, height: 16, borderRadius: 8 },
});
