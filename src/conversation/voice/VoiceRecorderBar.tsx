/*
 * Shows a running recording: a blinking dot, the time, and either a hint or the level bars. While
 * the button is held, the hint moves with `slideX`, which the record button sets, and turns into a
 * warning once letting go would cancel. Once `locked`, there is no finger to slide, so a delete
 * button and `LevelBars` take over. Time and levels come through `onSample`, not through the
 * `voice` prop.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { VOICE_MAX_MS, voiceTime } from '@/rules';
import { IconButton, Text } from '@/ui/controls';
import { between, useSwings } from '@/ui/loop';
import { useTheme } from '@/ui/theme';
import { LevelBars } from './LevelBars';
import { finish, onSample, type Recording } from './recorder';
import { slideX } from './slideX';

const blink = between({ opacity: 1 }, { opacity: 0.2 });

/** Stands where the field is while a voice note is recorded. */
export function VoiceRecorderBar({ voice: { locked, cancelling } }: { voice: Recording }) {
  const { c } = useTheme();
  const blinking = useSwings({ keyframes: blink, duration: 500 });
  // The hint goes a fifth of the way: a `slideX` of -50 moves it 10 to the left.
  const sliding = useAnimatedStyle(() => ({ transform: [{ translateX: slideX.get() * 0.2 }] }));
  return (
    <View style={[styles.bar, cancelling && { backgroundColor: c.dangerSoft }]}>
      {locked && (
        <IconButton
          name="trash"
          label="Delete recording"
          color={c.danger}
          box={44}
          hitSlop={8}
          onPress={() => finish(false)}
        />
      )}
      <Animated.View style={[styles.dot, { backgroundColor: c.dnd }, blinking]} />
      <Elapsed />
      {locked ? (
        <LevelBars />
      ) : (
        <Animated.View style={[styles.hint, sliding]}>
          <Text
            size={14}
            numberOfLines={1}
            weight={cancelling ? 'bold' : 'regular'}
            tone={cancelling ? 'danger' : 'muted'}
          >
            {cancelling ? 'Let go to cancel' : '‹ Slide to cancel'}
          </Text>
        </Animated.View>
      )}
    </View>
  );
}

/**
 * Keeps the time in a state of its own, so that the samples redraw this text and not the whole
 * bar. Samples that give the same text change nothing, as React skips a state set to an equal
 * string.
 */
function Elapsed() {
  const [time, setTime] = useState(voiceTime(0));
  // What `onSample` returns becomes the effect's cleanup, run when the bar goes.
  useEffect(() => onSample((_level, elapsed) => setTime(voiceTime(elapsed))), []);
  return (
    <View
      accessible
      role="timer"
      // Told each second, the time would be heard in the recording.
      accessibilityLiveRegion={time.endsWith(':00') ? 'polite' : 'none'}
      accessibilityLabel={`Recording a voice message, ${time}`}
      style={styles.time}
    >
      <Text size={15} weight="medium" style={styles.digits}>
        {time}
      </Text>
      <Text size={13} tone="muted" style={styles.digits}>
        {` / ${voiceTime(VOICE_MAX_MS)}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flex: 1,
    minWidth: 0,
    height: 44,
    borderRadius: 22,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 8,
  },
  dot: { width: 10, height: 10, borderRadius: 5, marginLeft: 6 },
  time: { flexDirection: 'row', alignItems: 'baseline' },
  digits: { fontVariant: ['tabular-nums'] },
  hint: { flex: 1, alignItems: 'flex-end', marginRight: 12 },
});
