import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { useReduceMotion } from '@/ui/motion';
import { useTheme } from '@/ui/theme';

const ROUND_MS = 1100;

/** Up and down again, then a rest until the next round. */
const bounce = css.keyframes({
  '0%': { opacity: 0.45, transform: [{ translateY: 0 }] },
  '30%': { opacity: 1, transform: [{ translateY: -3 }] },
  '60%': { opacity: 0.45, transform: [{ translateY: 0 }] },
  '100%': { opacity: 0.45, transform: [{ translateY: 0 }] },
});

/** The dots before "typing…". */
export function RowTypingDots() {
  const { c } = useTheme();
  const still = useReduceMotion((s) => s.on);
  if (still) return null;
  return (
    <View aria-hidden style={styles.dots}>
      {[0, 150, 300].map((delay) => (
        <Animated.View
          key={delay}
          style={[
            styles.dot,
            { backgroundColor: c.accent },
            {
              animationName: bounce,
              animationDuration: ROUND_MS,
              animationDelay: delay,
              animationIterationCount: 'infinite',
              animationTimingFunction: 'ease-in-out',
            },
          ]}
        />
      ))}
    </View>
  );
}

const glow = css.keyframes({ '0%': { opacity: 0 }, '25%': { opacity: 1 }, '100%': { opacity: 0 } });

/** Lights up a row once for each new `glowKey` but 0. */
export function RowGlow({ glowKey }: { glowKey: number }) {
  const { c } = useTheme();
  const still = useReduceMotion((s) => s.on);
  if (still || glowKey === 0) return null;
  return (
    <Animated.View
      key={glowKey}
      pointerEvents="none"
      style={[
        styles.glow,
        { backgroundColor: c.accentSoft, borderColor: c.accent, boxShadow: `0 0 18px ${c.glow}` },
        { animationName: glow, animationDuration: 1600, animationFillMode: 'both' },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  dots: { flexDirection: 'row', gap: 3 },
  dot: { width: 5, height: 5, borderRadius: 2.5, opacity: 0.45 },
  glow: {
    position: 'absolute',
    top: 2,
    right: 6,
    bottom: 2,
    left: 6,
    borderRadius: 16,
    borderWidth: 1.5,
  },
});
