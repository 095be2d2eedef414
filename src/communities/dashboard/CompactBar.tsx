/*
 * A bar that fades in over the dashboard as it scrolls, with the way home, a title and the button
 * to create. Two inputs control it: the shared scroll value moves the opacity without a render,
 * while `isShown` switches touch and reachability. The caller has to keep the two in step, as
 * neither is derived from the other here.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';
import { flyHome } from '@/ui/flight/flight';
import { Icon } from '@/ui/Icon';
import { N } from '@/ui/night/palette';
import { Reachable } from '@/ui/Reachable';

/** How far the dashboard is scrolled when the bar begins to show, and when it's all there. */
export const BAR_FROM = 110;
/**
 * Has to stay above `BAR_FROM`, because the input range of the interpolation must ascend.
 */
const BAR_THERE = 160;

type Props = { scrolled: SharedValue<number>; isShown: boolean; onCreate: () => void };

/** Takes the place of the top row that has scrolled away. */
export function CompactBar({ scrolled, isShown, onCreate }: Props) {
  const { top } = useSafeAreaInsets();
  // At 110 it's 0, at 135 it's 0.5 and from 160 on 1. Without the clamp the line would run on, to
  // -1 at 60 and to 2 at 210.
  const appearing = useAnimatedStyle(() => ({
    opacity: interpolate(scrolled.get(), [BAR_FROM, BAR_THERE], [0, 1], Extrapolation.CLAMP),
  }));
  // Fading doesn't take the buttons away, so while the bar isn't shown, touches are let through to
  // what lies beneath it.
  return (
    <Animated.View pointerEvents={isShown ? 'auto' : 'none'} style={[styles.bar, appearing]}>
      <Reachable when={isShown} takesKeyboard={false} style={[styles.row, { paddingTop: top + 6 }]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Back to Quivel"
          onPress={() => flyHome()}
          style={({ pressed }) => [styles.button, styles.home, pressed && { opacity: 0.8 }]}
        >
          <Emblem width={26} />
        </Pressable>
        <View style={styles.title}>
          <Text size={16} weight="bold" numberOfLines={1}>
            Your constellations
          </Text>
        </View>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Create a constellation"
          onPress={onCreate}
          style={({ pressed }) => [styles.button, styles.create, pressed && { opacity: 0.85 }]}
        >
          <Icon name="plus" size={20} color={N.amberInk} strokeWidth={2.4} />
        </Pressable>
      </Reachable>
    </Animated.View>
  );
}

/**
 * The bar lies over the content and takes no room from it. Both buttons are 44 wide, which keeps
 * the title between them in the middle.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    backgroundColor: 'rgba(18,12,10,0.94)',
    borderBottomWidth: 1,
    borderBottomColor: N.line,
  },
  row: {
    width: '100%',
    maxWidth: 720,
    alignSelf: 'center',
    paddingHorizontal: 18,
    paddingBottom: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  title: { flex: 1, minWidth: 0, alignItems: 'center' },
  button: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  home: { borderWidth: 1, borderColor: N.line2, backgroundColor: N.card },
  create: { backgroundColor: N.amber },
});
