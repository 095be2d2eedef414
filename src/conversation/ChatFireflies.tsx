/*
 * Plays a short animation over a chat when a live event tells that somebody sent fireflies there.
 * Each event becomes a burst with its flies drawn at random once, is held in state, and is dropped
 * by a timer. A swarm runs one linear clock in milliseconds, from which each fly and the label
 * work out their own place and opacity, so nothing is drawn anew by React during the flight.
 */
import { useEffect, useState } from 'react';
import { Text as PlainText, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { onLive } from '@/core/live/bus';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { nameOrYou } from '@/messages/names';
import { FIREFLY_EMOJI, type FirefliesBurst } from '@/rules';
import { Text } from '@/ui/controls';
import { useReduceMotion } from '@/ui/motion';

/**
 * When one more arrives, the oldest burst makes way.
 */
const MOST_BURSTS = 3;
const FLIES = 12;
const BURST_MS = 4600;
/**
 * The latest fly sets out just before 900 and lands by 4300, within the 4600 that a burst stays.
 */
const FLY_MS = 3400;

type Fly = {
  /** Where it sets out, in percent from the left. */
  x: number;
  /**
   * Milliseconds on the swarm's clock before it sets out, below 900.
   */
  delay: number;
  /** How far it flies to one side. */
  drift: number;
  /**
   * From 0.75 up to 1.3, which makes a fly between 19.5 and 33.8 wide.
   */
  scale: number;
};

type Burst = { id: string; emoji: FirefliesBurst['emoji']; name: string; flies: Fly[] };

/**
 * Rolled once for each burst and kept in state, or the flies would jump at every drawing. The
 * drift runs from -55 to 55, so about half of them go left.
 */
const newFly = (): Fly => ({
  x: 4 + Math.random() * 88,
  delay: Math.random() * 900,
  drift: (Math.random() - 0.5) * 110,
  scale: 0.75 + Math.random() * 0.55,
});

/**
 * Called from a listener, not while drawing, so the stores are read directly. The name stays as it
 * was when the burst arrived.
 */
function newBurst({ id, emoji, userId }: FirefliesBurst): Burst {
  const name = nameOrYou(useStore.getState().people, userId, useSession.getState().user?.id);
  return { id, emoji, name, flies: Array.from({ length: FLIES }, newFly) };
}

/** Lies over the messages of an open chat: swarms of glowing love or fire, and who sent them. */
export function ChatFireflies({ chatId }: { chatId: string }) {
  const [bursts, setBursts] = useState<Burst[]>([]);
  useEffect(
    () =>
      onLive((kind, sent) => {
        if (kind !== 'chat:fireflies' || sent.conversationId !== chatId) return;
        const burst = newBurst(sent);
        // An id that is already held is ignored. Otherwise slice(-2) keeps the last two: a, b, c
        // and a new d become b, c, d.
        setBursts((held) =>
          held.some(({ id }) => id === burst.id) ? held : [...held.slice(1 - MOST_BURSTS), burst],
        );
        // Removes by id, so it does no harm if the burst has already made way for newer ones.
        setTimeout(() => setBursts((held) => held.filter(({ id }) => id !== burst.id)), BURST_MS);
      }),
    [chatId],
  );
  return (
    // Always there: a screen reader tells only what changes in something that it knows.
    <View accessibilityLiveRegion="polite" pointerEvents="none" style={styles.sky}>
      {bursts.map((burst) => (
        <Swarm key={burst.id} burst={burst} />
      ))}
    </View>
  );
}

/** One clock moves the whole swarm. Where less motion is wanted, only its name is there for a while. */
function Swarm({ burst: { emoji, name, flies } }: { burst: Burst }) {
  const still = useReduceMotion((s) => s.on);
  const clock = useSharedValue(0);
  useEffect(() => {
    // The clock has to run even where less motion is wanted, because the label fades by it.
    // Jumping straight to 4600 would leave the label invisible.
    const steadily = { duration: BURST_MS, easing: Easing.linear, reduceMotion: ReduceMotion.Never };
    clock.set(withTiming(BURST_MS, steadily));
  }, [clock]);
  // Fades in over the first 300 ms, stays full until 2500 and is gone at 3000, before the burst
  // itself is removed.
  const label = useAnimatedStyle(() => ({
    opacity: Math.min(clock.get() / 300, 1, Math.max(0, (3000 - clock.get()) / 500)),
  }));
  return (
    <View style={StyleSheet.absoluteFill}>
      {!still && (
        <View aria-hidden style={StyleSheet.absoluteFill}>
          {flies.map((fly) => (
            <Firefly key={fly.x} fly={fly} emoji={emoji} clock={clock} />
          ))}
        </View>
      )}
      <Animated.View style={[styles.label, label]}>
        <Text size={13} weight="bold" numberOfLines={1} style={styles.words}>
          {`${name} sent ${emoji === FIREFLY_EMOJI[0] ? 'love' : 'fire'}`}
        </Text>
      </Animated.View>
    </View>
  );
}

type FireflyProps = { fly: Fly; emoji: string; clock: SharedValue<number> };

function Firefly({ fly: { x, delay, drift, scale }, emoji, clock }: FireflyProps) {
  const rise = useWindowDimensions().height * 0.8;
  const flying = useAnimatedStyle(() => {
    // The fly's own share of its flight, held between 0 and 1: with a delay of 500, a clock of
    // 2200 gives 1700 / 3400 = 0.5.
    const time = Math.min(1, Math.max(0, (clock.get() - delay) / FLY_MS));
    // Slows down towards the end: half of the time already covers 0.75 of the way.
    const way = time * (2 - time);
    // Opacity follows the way, not the time: it is full from 0.1 to 0.8, half at 0.9 and zero at
    // both ends.
    return {
      opacity: Math.min(way / 0.1, 1, (1 - way) / 0.2),
      transform: [{ translateX: drift * way }, { translateY: -rise * way }],
    };
  });
  const size = 26 * scale;
  return (
    <Animated.View
      style={[styles.fly, { left: `${x}%`, width: size, height: size, borderRadius: size / 2 }, flying]}
    >
      <PlainText allowFontScaling={false} style={{ fontSize: 12 * scale }}>
        {emoji}
      </PlainText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  sky: { position: 'absolute', inset: 0, overflow: 'hidden' },
  fly: {
    position: 'absolute',
    bottom: -30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFD27A',
    boxShadow: '0 0 18px 6px rgba(255,166,60,0.6)',
  },
  label: {
    position: 'absolute',
    bottom: '24%',
    maxWidth: '90%',
    alignSelf: 'center',
    paddingHorizontal: 14,
    paddingVertical: 7,
    borderRadius: 999,
    backgroundColor: 'rgba(28,18,16,0.75)',
  },
  words: { color: '#FFFFFF' },
});
