/*
 * Gives a call's controls their look and their motion. Control is the animated box, and CtrlButton
 * puts a pressable icon in it, coloured by its state. A button with another face, such as hang-up,
 * uses Control directly and so moves along with the rest.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import Animated, { FadeIn, FadeOut, LinearTransition } from 'react-native-reanimated';
import { chosenButton } from '@/platform/buttons';
import { Icon } from '@/ui/Icon';
import type { IconName } from '@/ui/icons';
import { call } from '@/ui/theme';

const LOOKS = {
  plain: { fill: '#3A2A23', ink: '#FFFFFF' },
  on: { fill: '#FFF3E2', ink: call.buttonOnInk },
  lit: { fill: '#FFA033', ink: call.buttonOnInk },
};

type Props = {
  icon: IconName;
  label: string;
  onPress?: () => void;
  on?: boolean;
  /** Stands out more than `on`. */
  lit?: boolean;
};

/** One of a call's controls. When another one comes or goes, it glides to its new place. */
export function CtrlButton({ icon, label, onPress, on, lit }: Props) {
  // With both set, `lit` wins over `on`.
  const { fill, ink } = LOOKS[lit ? 'lit' : on ? 'on' : 'plain'];
  return (
    <Control>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={label}
        {...chosenButton(Boolean(on || lit))}
        onPress={onPress}
        style={({ pressed }) => [styles.button, { backgroundColor: fill, opacity: pressed ? 0.75 : 1 }]}
      >
        <Icon name={icon} size={24} color={ink} />
      </Pressable>
    </Control>
  );
}

type ControlProps = { children: ReactNode; style?: StyleProp<ViewStyle> };

/**
 * The caller's style comes last, so a width of 84 replaces the 52 below. Leaving takes 120 ms,
 * less than the 200 ms in which the others move up.
 */
export const Control = ({ children, style }: ControlProps) => (
  <Animated.View
    layout={LinearTransition.duration(200)}
    entering={FadeIn.duration(200)}
    exiting={FadeOut.duration(120)}
    style={[styles.control, style]}
  >
    {children}
  </Animated.View>
);

/**
 * In a row that is too narrow the boxes shrink below 52, rather than run over the edge.
 */
const styles = StyleSheet.create({
  control: { width: 52, height: 56, flexShrink: 1 },
  button: { flex: 1, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
});
