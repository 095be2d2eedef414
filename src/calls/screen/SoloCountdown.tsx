/*
 * Warns the last person in a group call that it will end, and offers to stay. SoloCountdown only
 * places the banner on the call screen; WatchLayer hands SoloBanner to the video screen by itself.
 * SoloBanner decides from the call's state whether there is an end to count towards, and Countdown
 * turns that time and the clock into the text shown.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { soloCountdown } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { call as palette } from '@/ui/theme';
import { stayInCall } from '../engine/members';
import { useCall } from '../engine/useCall';
import { isIn, useCallChat, useMyId } from './callFacts';
import { useCallSpace } from './useCallSpace';

/** Tells the last one in a group call that it's about to end, above the call's controls. */
export function SoloCountdown() {
  const { bottom, insets } = useCallSpace();
  // Touches beside the banner pass through to what lies beneath. WordsInPassing stands at bottom +
  // 84 while an end is set, which leaves 74 above this foot, so a taller banner needs a change
  // there too.
  return (
    <View
      pointerEvents="box-none"
      style={[styles.place, { bottom: bottom + 10, left: 16 + insets.left, right: 16 + insets.right }]}
    >
      <SoloBanner />
    </View>
  );
}

export function SoloBanner() {
  const meId = useMyId();
  const isGroup = useCallChat()?.kind === 'group';
  const endsAt = useCall(({ call }) => (call && isIn(call, meId) ? call.soloEndsAt : null));
  return isGroup && endsAt ? <Countdown endsAt={endsAt} /> : null;
}

function Countdown({ endsAt }: { endsAt: string }) {
  const left = soloCountdown(endsAt, useNow());
  // The clock hook has run by now, so returning early keeps the order of hooks the same on each
  // render.
  if (left === null) return null;
  return (
    <Animated.View
      entering={FadeIn.duration(200)}
      exiting={FadeOut.duration(160)}
      pointerEvents="box-none"
      style={styles.middle}
    >
      <View accessibilityRole="alert" style={styles.banner}>
        <Text size={15} style={styles.text}>
          You're the only one here. The call ends in{' '}
          <Text weight="bold" size={15} aria-live="off" style={styles.clock}>
            {left}
          </Text>
          .
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Stay in the call"
          onPress={stayInCall}
          style={({ pressed }) => [styles.stay, pressed && styles.pressed]}
        >
          <Text weight="bold" size={15} style={styles.stayText}>
            Stay
          </Text>
        </Pressable>
      </View>
    </Animated.View>
  );
}

/**
 * Digits of equal width keep the sentence from shifting as the clock ticks.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute' },
  middle: { alignItems: 'center' },
  banner: {
    width: '100%',
    maxWidth: 520,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 20,
    paddingVertical: 10,
    paddingLeft: 16,
    paddingRight: 10,
    backgroundColor: palette.panel,
    boxShadow: '0 8px 24px rgba(0,0,0,0.4)',
  },
  text: { flex: 1, color: palette.ink },
  stay: {
    minHeight: 44,
    borderRadius: 22,
    paddingHorizontal: 20,
    justifyContent: 'center',
    backgroundColor: '#FFA033',
  },
  pressed: { opacity: 0.8 },
  stayText: { color: palette.buttonOnInk },
  clock: { color: palette.glow, fontVariant: ['tabular-nums'] },
});
