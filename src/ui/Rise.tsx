import { type ReactNode, useEffect, useState } from 'react';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { OPEN_EASE, reduceMotion } from './motion';

const RISE_MS = 260;

/** When each message of mine began to rise, by chat and text: the server's copy goes on where the echo was. */
const began = new Map<string, number>();

type Props = {
  conversationId: string;
  body: string;
  /** My message, not yet taken by the server. */
  sending: boolean;
  mine: boolean;
  children: ReactNode;
};

/** Lets a message that I just sent rise into its place. */
export function Rise({ conversationId, body, sending, mine, children }: Props) {
  const key = `${conversationId}\0${body}`;
  const [start] = useState(() => (mine && !reduceMotion() ? startOf(key, sending, Date.now()) : 1));
  if (start === 1) return children;
  return (
    <Rising memory={key} start={start}>
      {children}
    </Rising>
  );
}

/** How far the rise has come, from 0 to 1. */
export function startOf(key: string, sending: boolean, now: number): number {
  const since = began.get(key);
  if (sending) {
    if (since === undefined) began.set(key, now);
    return 0;
  }
  if (since === undefined) return 1;
  if (now - since < RISE_MS) return (now - since) / RISE_MS;
  began.delete(key);
  return 1;
}

function Rising({ memory, start, children }: { memory: string; start: number; children: ReactNode }) {
  const progress = useSharedValue(start);
  useEffect(() => {
    progress.set(withTiming(1, { duration: Math.round(RISE_MS * (1 - start)), easing: OPEN_EASE }));
    const timer = setTimeout(() => began.delete(memory), 460);
    return () => clearTimeout(timer);
  }, [progress, start, memory]);
  const rising = useAnimatedStyle(() => {
    const p = progress.get();
    return {
      opacity: Math.min(1, 0.2 + 1.2 * p),
      transform: [{ translateY: (1 - p) * 24 }, { scale: 0.96 + 0.04 * p }],
    };
  });
  return <Animated.View style={rising}>{children}</Animated.View>;
}
