/*
 * Draws a fixed field of stars in one of two ways, chosen when it is first drawn. Without a flight
 * under way, plain stars are ready-made views in three twinkling groups and golden ones pulse
 * singly. During a flight, each star is wrapped in an animation that brings it to its place. Ages
 * are taken off the delays, so that a field drawn late joins the motion partway instead of
 * starting it anew.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { css, cubicBezier } from 'react-native-reanimated';
import { PlainView } from '@/platform/PlainView';
import { warpAge } from '../flight/values';
import { between, useSwings } from '../loop';
import { skyAge } from './skyAge';
import { COMING_MS, type Star, TRANSITION } from './skyData';

const placeOf = ({ x, y }: Star): ViewStyle => ({ position: 'absolute', left: `${x}%`, top: `${y}%` });
const lookOf = ({ size, color }: Pick<Star, 'size' | 'color'>): ViewStyle => ({
  width: size,
  height: size,
  borderRadius: size / 2,
  backgroundColor: color,
});

const STARS = TRANSITION.stars.map((star) => ({ ...star, key: `${star.x},${star.y}`, place: placeOf(star) }));
const GOLD = STARS.filter((star) => star.gold);
/**
 * Place and look are one style here, as a plain star is a single view. Golden ones keep them
 * apart, because in a flight the place belongs to the wrapper.
 */
const PLAIN = STARS.filter((star) => !star.gold).map((star) => ({
  ...star,
  place: { ...star.place, ...lookOf(star) },
}));

/**
 * Counts from 1: stars 1 to 6 go to groups 0, 1, 2, 1, 0, 2.
 */
const groupOf = (n: number) => (n % 3 === 0 ? 2 : n % 2 === 0 ? 1 : 0);
const GROUPS = [
  { delay: 0, period: 2800 },
  { delay: 900, period: 2800 },
  { delay: 1700, period: 3400 },
].map((twinkle, group) => {
  const stars = PLAIN.filter((_, at) => groupOf(at + 1) === group);
  // These elements are made once for all fields, so React can skip them when a field is drawn
  // again.
  return { ...twinkle, stars, resting: stars.map(({ key, place }) => <PlainView key={key} style={place} />) };
});

/**
 * Plain stars twinkle in three groups, golden ones each for itself. They are many, and every night screen has them: those
 * that rest are no more than a plain view. A field that is drawn in a flight shows them on their way.
 */
export function StarField() {
  // Held from the first drawing: a changing age would shift the delays of stars on their way. With
  // an age of 200, a star due at 500 waits 300 ms; with 700, it starts 200 ms into its way.
  const [age] = useState(warpAge);
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      {GROUPS.map(({ stars, resting, ...twinkle }) => (
        <TwinkleGroup key={twinkle.delay} {...twinkle}>
          {age === null
            ? resting
            : stars.map(({ key, place, delay }) => <Coming key={key} place={place} delay={delay - age} />)}
        </TwinkleGroup>
      ))}
      {GOLD.map(({ key, place, delay, ...star }) =>
        age === null ? (
          <GoldStar key={key} star={star} place={place} />
        ) : (
          <Coming key={key} place={place} delay={delay - age}>
            <GoldStar star={star} />
          </Coming>
        ),
      )}
    </View>
  );
}

const twinkle = between({ opacity: 0.3 }, { opacity: 1 });

type GroupProps = { delay: number; period: number; children: ReactNode };

/**
 * Animates one view for the whole group, not one for each star.
 */
function TwinkleGroup({ delay, period, children }: GroupProps) {
  const [age] = useState(skyAge);
  // A delay of 900 at an age of 5000 becomes -4100.
  const swings = useSwings({ keyframes: twinkle, duration: period / 2, delay: delay - age });
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { opacity: 0.75 }, swings]}>{children}</Animated.View>
  );
}

/** As a parabola slows down. A style's type knows only names. */
const slowing = cubicBezier(1 / 3, 2 / 3, 2 / 3, 1) as unknown as 'ease-out';

/** It comes in from the right as a streak, and settles. */
const coming = css.keyframes({
  '0%': { opacity: 0, transform: [{ translateX: 220 }, { scaleX: 1 }], animationTimingFunction: slowing },
  '35%': { opacity: 1, transform: [{ translateX: 70 }, { scaleX: 10 }], animationTimingFunction: slowing },
  '100%': { opacity: 1, transform: [{ translateX: 0 }, { scaleX: 1 }] },
});

type ComingProps = { place: ViewStyle; delay: number; children?: ReactNode };

function Coming({ place, delay, children }: ComingProps) {
  // `backwards` applies the first keyframe, which is invisible, during the delay. Without it the
  // star would show at its place, vanish and then fly in.
  const flight = {
    animationName: coming,
    animationDuration: COMING_MS,
    animationDelay: delay,
    animationFillMode: 'backwards' as const,
  };
  return <Animated.View style={[place, flight]}>{children}</Animated.View>;
}

const pulse = between(
  { opacity: 0.42, transform: [{ scale: 1 }] },
  { opacity: 0.92, transform: [{ scale: 1.3 }] },
);

const PERIODS = [3200, 4000, 2700, 4600];

type GoldProps = { star: Pick<Star, 'x' | 'y' | 'size' | 'color'>; place?: ViewStyle };

/**
 * In a flight it gets no place, as the wrapper has it. The pulse and the flight both set opacity
 * and transform, so they need separate views.
 */
function GoldStar({ star, place }: GoldProps) {
  // Spreads the periods by place: an x of 42 leaves 2, so 2700 ms.
  const period = star.size === 4 ? 4000 : (PERIODS[Math.round(star.x) % 4] ?? 4000);
  const [age] = useState(skyAge);
  // Lower stars start later: a y of 50 gives 1500 ms before the age comes off.
  const delay = Math.round(star.y * 30) - age;
  const swings = useSwings({ keyframes: pulse, duration: period / 2, delay });
  return <Animated.View style={[place, lookOf(star), styles.gold, swings]} />;
}

const styles = StyleSheet.create({
  gold: { opacity: 0.42, boxShadow: '0 0 8px 3px rgba(255,165,74,0.55)' },
});
