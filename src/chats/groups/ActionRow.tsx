import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

type Props = {
  icon: IconName;
  label: string;
  detail?: string;
  tone?: 'accent' | 'danger';
  onPress: () => void;
};

/** Something to do with the group, in line with the faces of its members. */
export function ActionRow({ icon, label, detail, tone, onPress }: Props) {
  const { c } = useTheme();
  const [ink, wash] = {
    accent: [c.accentText, c.accentSoft],
    danger: [c.danger, c.dangerSoft],
    ink: [c.ink2, c.surface],
  }[tone ?? 'ink'];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={detail ? `${label}, ${detail}` : label}
      android_ripple={{ color: c.line }}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface }]}
    >
      <View style={[styles.circle, { backgroundColor: wash }]}>
        <Icon name={icon} size={22} color={ink} />
      </View>
      <View style={styles.lines}>
        <Text weight="bold" tone={tone}>
          {label}
        </Text>
        {detail && (
          <Text tone="muted" size={14}>
            {detail}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  circle: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  lines: { flex: 1 },
});
