import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { chosenButton } from '@/platform/buttons';
import { Icon, type IconName } from '@/ui/Icon';
import { N } from '@/ui/night/palette';

type Props = {
  label: string;
  icon?: IconName;
  size?: number;
  /** For a button that turns something on and off. */
  selected?: boolean;
  onPress: () => void;
  /** In place of an icon. */
  children?: ReactNode;
};

/** A round button of a nebula's header. */
export const HeaderButton = ({ label, icon, size = 21, selected, onPress, children }: Props) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    {...chosenButton(selected)}
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && styles.pressed]}
  >
    {icon && <Icon name={icon} size={size} color={selected ? N.amber : N.ink} />}
    {children}
  </Pressable>
);

const styles = StyleSheet.create({
  button: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  pressed: { backgroundColor: N.card2 },
});
