import { type ReactNode, useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import type { Message } from '@/core/records';
import { serverNow } from '@/core/serverTime';
import { Text } from '@/ui/controls';
import { useHighContrast } from '@/ui/theme';

export const LANTERN = '#FFB048';
const LANTERN_TEXT = '#B8700A';

/** What is left to see when it has faded, until the server takes it away. */
const FADED = 0.08;

/** A lantern that hasn't gone out. */
export const isLit = ({ lantern, deleted }: Message) => lantern && !deleted;

/** Fades from now on, so that it's gone at the given time. Fading isn't motion: it goes on where less is wanted. */
function useLanternFade(fadeAt: Message['lanternFadeAt']) {
  const opacity = useSharedValue(1);
  useEffect(() => {
    if (!fadeAt) {
      opacity.set(1);
      return;
    }
    const duration = Math.max(0, Date.parse(fadeAt) - serverNow()) || 0;
    opacity.set(withTiming(FADED, { duration, easing: Easing.linear, reduceMotion: ReduceMotion.Never }));
    return () => cancelAnimation(opacity);
  }, [fadeAt, opacity]);
  return opacity;
}

type FadingProps = { until: Message['lanternFadeAt']; style: StyleProp<ViewStyle>; children: ReactNode };

export function Fading({ until, style, children }: FadingProps) {
  const opacity = useLanternFade(until);
  const faded = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return (
    <Animated.View needsOffscreenAlphaCompositing style={[style, faded]}>
      {children}
    </Animated.View>
  );
}

export function LanternGlyph({ size = 16 }: { size?: number }) {
  return (
    <View
      style={{
        width: size * 0.7,
        height: size,
        borderRadius: size * 0.3,
        backgroundColor: LANTERN,
        boxShadow: `0 0 ${size * 0.6}px ${LANTERN}`,
      }}
    />
  );
}

type TagProps = { fadeAt: Message['lanternFadeAt']; style: StyleProp<ViewStyle> };

/** Under a lantern. */
export function LanternTag({ fadeAt, style }: TagProps) {
  const isHigh = useHighContrast();
  return (
    <View style={style}>
      <View style={styles.tag}>
        <LanternGlyph size={12} />
        <Text size={11} weight="bold" style={!isHigh && styles.text}>
          {fadeAt ? 'Fading away…' : 'Lantern · fades once read'}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginTop: 3,
    marginBottom: 4,
    marginHorizontal: 6,
  },
  text: { color: LANTERN_TEXT },
});
