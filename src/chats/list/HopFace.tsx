/*
 * Plays a small movement on a chat's picture whenever onHop reports one for that chat. At first a
 * picture has only a listener; the first hop mounts Hops, which holds the animated values, plays
 * that hop and does the listening from then on. So a list of quiet chats doesn't pay for
 * animations that never run.
 */
import { type ReactNode, type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { useReduceMotion } from '@/ui/motion';
import { useTheme } from '@/ui/theme';
import { useMoved } from '@/ui/useMoved';
import { onHop } from './hops';

type Props = {
  chatId: string;
  /** One high hop and a small one after it, or a single low one. */
  kind: 'full' | 'soft';
  /** Of the picture, as is the radius. */
  height: number;
  radius: number;
  children: ReactNode;
};

/** Lets a chat's picture hop when somebody writes there. Where less motion is wanted, a ring lights up instead. */
export function HopFace({ chatId, children, ...face }: Props) {
  const [hops, setHops] = useState(false);
  const view = useRef<View>(null);
  // Once hops is true, the cleanup ends this listener and the one in Hops takes over. With both, a
  // message would be heard twice.
  useEffect(() => (hops ? undefined : onHop(chatId, () => setHops(true))), [chatId, hops]);
  return (
    <View ref={view} collapsable={false}>
      {children}
      {hops && <Hops chatId={chatId} {...face} view={view} />}
    </View>
  );
}

type HopsProps = Omit<Props, 'children'> & { view: RefObject<View | null> };

/** Made for the first hop. */
function Hops({ chatId, kind, height, radius, view }: HopsProps) {
  const { c } = useTheme();
  const still = useReduceMotion((s) => s.on);
  const y = useSharedValue(0);
  const squash = useSharedValue(0);
  const glow = useSharedValue(0);

  // Reads the latest still, kind and height without being a dependency of the effect below, so a
  // change to one of them doesn't set off a hop.
  const hop = useEffectEvent(() => {
    if (still) lightUp(glow);
    else if (kind === 'full') hopTwice(y, squash, Math.round(height * 0.36));
    else hopOnce(y, squash, Math.round(height * 0.12));
  });
  // The hop that mounted this is already over, so it's played here by hand before listening for
  // the next.
  useEffect(() => {
    hop();
    return onHop(chatId, () => hop());
  }, [chatId]);

  // Scaling works from the centre, so the foot of a squashed picture would lift. At a height of
  // 54, a full squash takes 8% off, 2.16 of it at the foot, and the shift of 4% moves it down by
  // the same 2.16.
  useMoved(view, () => {
    'worklet';
    return {
      transform: [
        { translateY: y.get() + squash.get() * height * 0.04 },
        { scaleX: 1 + squash.get() * 0.08 },
        { scaleY: 1 - squash.get() * 0.08 },
      ],
    };
  });
  const ring = useAnimatedStyle(() => ({ opacity: glow.get() }));
  return (
    <Animated.View
      pointerEvents="none"
      style={[styles.ring, { borderRadius: radius + 3, borderColor: c.accent }, ring]}
    />
  );
}

type Value = SharedValue<number>;

const up = (to: number, duration: number) => withTiming(to, { duration, easing: Easing.out(Easing.quad) });
const down = (duration: number) => withTiming(0, { duration, easing: Easing.in(Easing.quad) });
const to = (value: number, duration: number) => withTiming(value, { duration });

/**
 * For a picture 54 high, the rise is 19.44 rounded to 19, and the second hop reaches 19 / 2.7,
 * rounded to 7. Up is negative.
 */
function hopTwice(y: Value, squash: Value, rise: number) {
  y.set(withSequence(up(-rise, 230), down(200), up(-Math.round(rise / 2.7), 130), down(140)));
  // The delay is the 230 up and 200 down of the first hop, so the squash begins as the picture
  // lands. Change these times together.
  squash.set(withDelay(430, withSequence(to(1, 60), to(0, 120), withDelay(140, to(0.4, 50)), to(0, 100))));
}

function hopOnce(y: Value, squash: Value, rise: number) {
  y.set(withSequence(up(-rise, 190), down(170)));
  // Again the time of landing: 190 + 170 = 360.
  squash.set(withDelay(360, withSequence(to(0.4, 50), to(0, 100))));
}

/**
 * Runs just when less motion is wanted, which is when Reanimated would by default skip to the end.
 * So the sequence and both its steps have to opt out, or the ring wouldn't be seen to light up.
 */
function lightUp(glow: Value) {
  const fade = (value: number, duration: number) =>
    withTiming(value, { duration, reduceMotion: ReduceMotion.Never });
  glow.set(withSequence(ReduceMotion.Never, fade(1, 250), fade(0, 650)));
}

/**
 * Lies 3 outside the picture on each side. With the 3 added to the radius, a picture of 54 with
 * radius 27 gets a ring of 60 with radius 30, still a circle.
 */
const styles = StyleSheet.create({
  ring: { position: 'absolute', top: -3, right: -3, bottom: -3, left: -3, borderWidth: 2.5 },
});
