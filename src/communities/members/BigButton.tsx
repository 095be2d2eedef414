import { Pressable, StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { N } from '@/ui/night/palette';

type Props = { icon: IconName; label: string; onPress: () => void; disabled?: boolean };

/** One of a few that share a row. */
export const BigButton = ({ icon, label, onPress, disabled }: Props) => (
  <Pressable
    needsOffscreenAlphaCompositing={disabled}
    accessibilityRole="button"
    accessibilityLabel={label}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [
      styles.button,
      { backgroundColor: pressed ? N.raised : N.card2, opacity: disabled ? 0.4 : 1 },
    ]}
  >
    <Icon name={icon} size={20} color={N.ink} />
    <Text size={12} weight="bold" numberOfLines={1} maxFontSizeMultiplier={1.5}>
      {label}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    flex: 1,
    minWidth: 0,
    minHeight: 58,
    paddingVertical: 6,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
});
