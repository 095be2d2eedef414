/*
 * Draws an icon centred in a square that takes the press, and has a label for screen readers since
 * no text is in sight.
 */
import { Pressable, type PressableProps, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '../Icon';
import { useTheme } from '../theme';

type Props = Omit<PressableProps, 'style' | 'children'> & {
  name: IconName;
  /** What a screen reader says. */
  label: string;
  color?: string;
  /** Fills the icon's shape. */
  fill?: string;
  size?: number;
  /** Width and height of what can be touched. */
  box?: number;
  style?: StyleProp<ViewStyle>;
};

/**
 * The name disabled is taken out of the rest because the opacity depends on it too. Other press
 * props are spread last, so they replace defaults such as hitSlop.
 */
export function IconButton({
  name,
  label,
  color,
  fill,
  size = 22,
  box = 48,
  style,
  disabled,
  ...pressable
}: Props) {
  // Gives the icon its colour when the caller names none, and the ripple on Android its own.
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={disabled}
      hitSlop={4}
      android_ripple={{ color: c.line, borderless: true, radius: box / 2 }}
      style={({ pressed }) => [
        styles.box,
        { width: box, height: box, opacity: disabled ? 0.4 : pressed ? 0.7 : 1 },
        style,
      ]}
      {...pressable}
    >
      <Icon name={name} size={size} color={color ?? c.ink2} fill={fill} />
    </Pressable>
  );
}

const styles = StyleSheet.create({ box: { alignItems: 'center', justifyContent: 'center' } });
