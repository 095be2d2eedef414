import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { catchFocus, heldButton, heldStyle } from '@/platform/buttons';
import { Icon } from '@/ui/Icon';
import { isSecondTap } from '@/ui/openScreen';
import { dangerInk, useTheme } from '@/ui/theme';
import {
  CANCEL_TRAVEL,
  finish,
  letGo,
  lock,
  onSample,
  press,
  type Recording,
  SAMPLE_MS,
  slide,
} from './recorder';
import { slideX } from './slideX';

type Props = { chatId: string; voice: Recording | null };

/**
 * Records while it is held, and hands-free after a tap. Then it sends what was recorded. It stays one and the same
 * button, so that a key pressed on it finds the next press there.
 */
export function RecordButton({ chatId, voice }: Props) {
  const theme = useTheme();
  const { c } = theme;
  const isSend = voice?.locked === true;
  const { handlers, wasHeld, motion } = useHold(chatId, isSend);

  const button = useRef<View>(null);
  const isRecording = voice !== null;
  // The button that deletes a recording leaves with it.
  useEffect(() => (isRecording ? () => catchFocus(button.current) : undefined), [isRecording]);

  const [fill, ink] = voice?.cancelling
    ? [c.danger, dangerInk(theme)]
    : voice
      ? [c.accent, c.accentInk]
      : [c.surface2, c.ink2];
  const label = isSend
    ? 'Send voice message'
    : voice
      ? 'Recording: let go to send'
      : 'Record a voice message (hold, or tap to start)';
  return (
    <View style={styles.place}>
      <View
        ref={button}
        accessible
        accessibilityRole="button"
        accessibilityLabel={label}
        hitSlop={4}
        {...handlers}
        {...heldButton(() => (isSend ? finish(true) : press(chatId, true)))}
        style={[styles.touch, heldStyle]}
      >
        <Circle fill={fill} motion={wasHeld ? motion : undefined}>
          <Icon name={isSend ? 'send' : 'mic'} size={22} color={ink} />
        </Circle>
      </View>
    </View>
  );
}

const SIZE = 44;
const HELD_SIZE = 56;
/** The button stays a little behind the finger, or it would cover what the bar says. */
const FOLLOW = 0.3;

/** Follows the finger without a drawing by React, and tells the recorder what it does. */
function useHold(chatId: string, isSend: boolean) {
  const down = useRef<{ x: number; y: number; sends: boolean } | null>(null);
  const [wasHeld, setWasHeld] = useState(false);
  const scale = useSharedValue(1);
  const loudness = useSharedValue(0);

  useEffect(() => onSample((level) => loudness.set(withTiming(level, { duration: SAMPLE_MS }))), [loudness]);

  const travel = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => ({
    dx: pageX - (down.current?.x ?? pageX),
    dy: pageY - (down.current?.y ?? pageY),
  });
  const end = () => {
    down.current = null;
    scale.set(withTiming(1, { duration: 140 }));
    slideX.set(withTiming(0, { duration: 140 }));
  };

  const handlers = {
    // It would send what the first tap has just begun, or begin anew.
    onStartShouldSetResponder: () => !isSecondTap(['voice message', chatId]),
    onResponderTerminationRequest: () => false,
    onResponderGrant: ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
      down.current = { x: pageX, y: pageY, sends: isSend };
      if (isSend) return;
      setWasHeld(true);
      scale.set(withTiming(HELD_SIZE / SIZE, { duration: 140 }));
      press(chatId);
    },
    onResponderMove: (event: GestureResponderEvent) => {
      if (!down.current || down.current.sends) return;
      const { dx } = travel(event);
      slide(dx);
      slideX.set(Math.max(-CANCEL_TRAVEL, Math.min(0, dx)));
    },
    onResponderRelease: (event: GestureResponderEvent) => {
      const { dx, dy } = travel(event);
      if (!down.current?.sends) letGo();
      else if (Math.hypot(dx, dy) < SIZE) finish(true);
      end();
    },
    onResponderTerminate: () => {
      if (!down.current?.sends) lock();
      end();
    },
  };
  return { handlers, wasHeld, motion: { scale, loudness } };
}

type Motion = Record<'scale' | 'loudness', SharedValue<number>>;
type CircleProps = { fill: string; children: ReactNode };

/** Most chats are left without a voice note: until the button is held, nothing in it is ready to move. */
function Circle({ motion, ...circle }: CircleProps & { motion?: Motion }) {
  if (motion) return <MovingCircle {...circle} {...motion} />;
  return (
    <View pointerEvents="none" style={[styles.circle, { backgroundColor: circle.fill }]}>
      {circle.children}
    </View>
  );
}

function MovingCircle({ fill, scale, loudness, children }: CircleProps & Motion) {
  const { c } = useTheme();
  const follow = useAnimatedStyle(() => ({
    transform: [{ translateX: slideX.get() * FOLLOW }, { scale: scale.get() }],
  }));
  /** Round the held button, as big as the voice is loud. */
  const halo = useAnimatedStyle(() => ({
    opacity: scale.get() > 1 ? 1 : 0,
    transform: [{ translateX: slideX.get() * FOLLOW }, { scale: scale.get() * (1 + loudness.get() * 0.6) }],
  }));
  return (
    <>
      <Animated.View pointerEvents="none" style={[styles.circle, { backgroundColor: c.glow }, halo]} />
      <Animated.View pointerEvents="none" style={[styles.circle, { backgroundColor: fill }, follow]}>
        {children}
      </Animated.View>
    </>
  );
}

const styles = StyleSheet.create({
  place: { width: SIZE, height: SIZE, marginLeft: 6, marginRight: 4, zIndex: 1 },
  touch: { width: SIZE, height: SIZE, borderRadius: SIZE / 2 },
  circle: {
    position: 'absolute',
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
