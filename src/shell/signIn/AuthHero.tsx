/*
 * Draws the dark block at the top of a sign-in screen. Two glows and two drifting emblems come
 * first in the tree, so the column with the back button, the caller's children and the titles is
 * painted over them. The drift runs from keyframes that both emblems share, and no state is kept
 * here.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { SystemBars } from '@/platform/SystemBars';
import { IconButton, Text } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';
import { between, useSwings } from '@/ui/loop';
import { at, Glow, type Place } from '../Glow';
import { AUTH_COLUMN, AUTH_DARK } from './AuthScreen';

type Props = {
  title?: string;
  /**
   * Shown only together with a title; without one it is ignored.
   */
  subtitle?: string;
  /**
   * Giving this is what makes the back button appear. It also cuts the padding above the title
   * from 24 to 2, as the button already takes up room there.
   */
  onBack?: () => void;
  backLabel?: string;
  /** Between the back button and the title. */
  children?: ReactNode;
  /**
   * Raises the minimum height from 170 to 300 and sets the first emblem lower. Longer contents can
   * still stretch the block.
   */
  tall?: boolean;
};

/** The dark head of the sign-in screens, the same in every theme. */
export function AuthHero({ title, subtitle, onBack, backLabel = 'Back to log in', children, tall }: Props) {
  return (
    <View style={[styles.block, { minHeight: tall ? 300 : 170 }]}>
      <SystemBars ink="light" onlyAbove />
      {/* Beside and below the texts: a light on a letter reads like an accent. */}
      <Glow left={4} top={34} size={5} />
      <Glow left={88} top={70} size={6} />
      <Drifting left={78} top={tall ? 26 : 18} width={26} rotate={-14} delay={0} />
      <Drifting left={64} top={84} width={18} rotate={10} delay={1300} />
      <View style={AUTH_COLUMN}>
        {onBack && (
          <IconButton
            name="back"
            label={backLabel}
            size={24}
            color="#FFFFFF"
            onPress={onBack}
            style={styles.back}
          />
        )}
        {children}
        {title !== undefined && (
          <View style={[styles.titles, { paddingTop: onBack ? 2 : 24 }]}>
            <Text display size={30} accessibilityRole="header" style={styles.title}>
              {title}
            </Text>
            {subtitle !== undefined && (
              <Text size={15} style={styles.subtitle}>
                {subtitle}
              </Text>
            )}
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * From rest, an emblem moves 6 to the right and 8 up while it brightens. The starting opacity
 * equals that of the `firefly` style, so nothing jumps when the motion sets in.
 */
const drift = between(
  { opacity: 0.75, transform: [{ translateX: 0 }, { translateY: 0 }] },
  { opacity: 1, transform: [{ translateX: 6 }, { translateY: -8 }] },
);

type DriftingProps = Place & { width: number; rotate: number; delay: number };

/**
 * The rotation has a view of its own because the motion sets `transform` on the outer one, and of
 * two transforms in one style only the last counts. The height follows from the width: 26 gives
 * 19.24. The different delays keep the two emblems out of step.
 */
function Drifting({ width, rotate, delay, ...place }: DriftingProps) {
  const motion = useSwings({ keyframes: drift, duration: 4000, delay });
  return (
    <Animated.View aria-hidden style={[styles.firefly, at(place), motion]}>
      <View style={{ transform: [{ rotate: `${rotate}deg` }] }}>
        <Emblem width={width} height={0.74 * width} />
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  block: {
    backgroundColor: AUTH_DARK,
    borderBottomLeftRadius: 28,
    borderBottomRightRadius: 28,
    overflow: 'hidden',
  },
  firefly: { position: 'absolute', opacity: 0.75 },
  back: { marginLeft: 8, marginTop: 4 },
  titles: { paddingHorizontal: 28, paddingBottom: 24, gap: 4 },
  title: { color: '#FFFFFF', letterSpacing: -0.3 },
  subtitle: { color: '#D9C2B1' },
});
