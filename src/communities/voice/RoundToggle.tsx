/*
 * A round switch that keeps no state of its own: a press gives a haptic tick and calls back, and
 * the icon's colour and the state told to a screen reader change only when the caller passes a new
 * `on`.
 */
import { Pressable, StyleSheet } from 'react-native';
import { haptic } from '@/core/device/haptic';
import { Icon, type IconName } from '@/ui/Icon';
import { N } from '@/ui/night/palette';

type Props = { icon: IconName; label: string; on: boolean; onPress: () => void };

export function RoundToggle({ icon, label, on, onPress }: Props) {
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={on}
      onPress={() => {
        haptic.select();
        onPress();
      }}
      style={({ pressed }) => [styles.disc, pressed && styles.pressed]}
    >
      <Icon name={icon} size={22} color={on ? N.ink : N.faint} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  disc: {
    width: 56,
    height: 56,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: N.raised,
  },
  pressed: { opacity: 0.7 },
});
