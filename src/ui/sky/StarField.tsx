import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { between, useSwings } from '../loop';
import { skyAge } from './skyAge';
import { type Star, TRANSITION, warpOf } from './skyData';

type Props = {
  stars?: Star[];
  /** Runs a warp; without it the stars stand in place. */
  clock?: SharedValue<number>;
};

/** Plain stars twinkle in three groups, golden ones each for itself. */
export function StarField({ stars = TRANSITION.stars, clock }: Props) {
  const plain = stars.filter((star) => !star.gold);
  const groups = TWINKLES.map((_, group) => plain.filter((_star, at) => groupOf(at + 1) === group));
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      {groups.map((members, group) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a group is its place
        <TwinkleGroup key={group} {...TWINKLES[group]}>
          {members.map((star) => (
            <Warped key={`${star.x},${star.y}`} star={star} clock={clock}>
              <Dot star={star} />
            </Warped>
          ))}
        </TwinkleGroup>
      ))}
      {stars
        .filter((star) => star.gold)
        .map((star) => (
          <Warped key={`${star.x},${star.y}`} star={star} clock={clock}>
            <GoldStar star={star} />
          </Warped>
        ))}
    </View>
  );
}

const TWINKLES = [
  { delay: 0, period: 2800 },
  { delay: 900, period: 2800 },
  { delay: 1700, period: 3400 },
];

const groupOf = (n: number) => (n % 3 === 0 ? 2 : n % 2 === 0 ? 1 : 0);

const twinkle = between({ opacity: 0.3 }, { opacity: 1 });

type GroupProps = { delay?: number; period?: number; children: ReactNode };

function TwinkleGroup({ delay = 0, period = 2800, children }: GroupProps) {
  const [age] = useState(skyAge);
  const swings = useSwings({ keyframes: twinkle, duration: period / 2, delay: delay - age });
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { opacity: 0.75 }, swings]}>{children}</Animated.View>
  );
}

type WarpedProps = { star: Star; clock?: SharedValue<number>; children: ReactNode };

function Warped({ star, clock, children }: WarpedProps) {
  const place = { position: 'absolute', left: `${star.x}%`, top: `${star.y}%` } as const;
  if (!clock) return <View style={place}>{children}</View>;
  return (
    <Warping place={place} clock={clock} delay={star.delay}>
      {children}
    </Warping>
  );
}

type WarpingProps = { place: object; clock: SharedValue<number>; delay: number; children: ReactNode };

function Warping({ place, clock, delay, children }: WarpingProps) {
  const warped = useAnimatedStyle(() => {
    const { shift, stretch, opacity } = warpOf(clock.get(), delay);
    return { opacity, transform: [{ translateX: shift }, { scaleX: stretch }] };
  });
  return <Animated.View style={[place, warped]}>{children}</Animated.View>;
}

const round = ({ size, color }: Star) => ({
  width: size,
  height: size,
  borderRadius: size / 2,
  backgroundColor: color,
});

const Dot = ({ star }: { star: Star }) => <View style={round(star)} />;

const pulse = between(
  { opacity: 0.42, transform: [{ scale: 1 }] },
  { opacity: 0.92, transform: [{ scale: 1.3 }] },
);

const PERIODS = [3200, 4000, 2700, 4600];

function GoldStar({ star }: { star: Star }) {
  const period = star.size === 4 ? 4000 : (PERIODS[Math.round(star.x) % 4] ?? 4000);
  const [age] = useState(skyAge);
  const delay = Math.round(star.y * 30) - age;
  const swings = useSwings({ keyframes: pulse, duration: period / 2, delay });
  return <Animated.View style={[round(star), styles.gold, swings]} />;
}

const styles = StyleSheet.create({
  gold: { opacity: 0.42, boxShadow: '0 0 8px 3px rgba(255,165,74,0.55)' },
});
