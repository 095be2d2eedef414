/*
 * Fades in a layer over the whole parent that catches each press. The press goes to `onPress` if
 * there is one; without it the layer still catches touches, but is hidden from screen readers.
 */
import { Pressable, type PressableProps, StyleSheet } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { skipTab } from '@/platform/buttons';
import { useTheme } from './theme';

type Props = {
  color?: string;
  /** Without it, the backdrop only holds touches back. */
  onPress?: PressableProps['onPress'];
};

/** Dims everything behind a dialog or a sheet. */
export function Backdrop({ color, onPress }: Props) {
  // The theme's colour stands in only for a missing `color`: "transparent" is kept, and still
  // catches touches.
  const { c } = useTheme();
  return (
    <Animated.View
      entering={FadeIn.duration(160)}
      style={[StyleSheet.absoluteFill, { backgroundColor: color ?? c.backdrop }]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Close"
        aria-hidden={!onPress}
        {...skipTab}
        onPress={onPress}
        style={styles.fill}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1, cursor: 'auto' } });
