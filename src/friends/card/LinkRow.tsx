import { Pressable, StyleSheet } from 'react-native';
import { waitingButton } from '@/platform/buttons';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

type Props = {
  icon: IconName;
  label: string;
  onPress: () => void;
  danger?: boolean;
  /** It's being done, or something else with the same person: a press would do nothing. */
  busy?: boolean;
};

/** Something to do, in the list at a profile's foot. */
export function LinkRow({ icon, label, onPress, danger, busy = false }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      {...waitingButton(busy)}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, busy && styles.busy]}
    >
      <Icon name={icon} size={20} color={danger ? c.danger : c.ink2} />
      <Text weight="medium" tone={danger ? 'danger' : 'ink'} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 14 },
  pressed: { opacity: 0.7 },
  busy: { opacity: 0.5 },
  label: { flexShrink: 1 },
});
