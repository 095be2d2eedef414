/*
 * Draws a voice note with its play button, waveform, time and speed. The playing state is read
 * from a shared store by the attachment's id, and taps go back to that store as toggle, seek and
 * speed calls; the row itself keeps only a speed for a note the store has no entry for. The store
 * counts in seconds and the attachment in milliseconds, so values are converted where they meet.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { nextVoiceSpeed, seekVoice, toggleVoice, useVoiceNotes } from '@/core/device/voiceNotes';
import { voiceTime } from '@/rules';
import { Spinner, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { washOnMine } from '../bubbleLook';
import { LONG_PRESS_MS } from '../longPress';
import type { AttachmentProps } from './attachmentProps';
import { WIDTH } from './sizes';
import { streamSource } from './sources';
import { Waveform } from './Waveform';

/** A voice note. What it plays, and how far it is, belongs to the chat: the row may scroll away meanwhile. */
export function VoiceBubble({ conversationId, attachment, mine, onLongPress }: AttachmentProps) {
  const { c } = useTheme();
  const { id, voice } = attachment;
  const { durationMs = 0, peaks = [] } = voice ?? {};
  // Only this note's entry is selected, so the row needn't be drawn again for what other notes do.
  const note = useVoiceNotes((s) => s.notes[id]);
  // Read once, without subscribing: a note not yet in the store keeps the speed that held when its
  // row appeared, even if another note's speed changes later.
  const [firstSpeed, setFirstSpeed] = useState(() => useVoiceNotes.getState().speed);

  // No entry looks the same as a note paused at its start.
  const state = note?.state ?? 'paused';
  const seconds = note?.seconds ?? 0;
  // In seconds: 90000 ms become 90 until the store has a length of its own. Seeking multiplies by
  // it and progress divides by it; a durationMs of 0 pins progress to 0, as 0 / 0 would be no
  // number.
  const length = note?.length ?? durationMs / 1000;
  const speed = note?.speed ?? firstSpeed;
  const ink = mine ? c.meInk : c.ink;
  const quiet = mine ? c.meInk : c.muted;

  // The source is passed as a function, so its address and sign-in headers are made when it is
  // called and not at every drawing.
  const toggle = () => toggleVoice(id, () => streamSource(conversationId, attachment, 'file'), speed);
  const total = voiceTime(durationMs);
  // Its buttons take up nearly all of it.
  const held = { delayLongPress: LONG_PRESS_MS, onLongPress };
  // An untouched note shows its whole length; once it plays or stands somewhere after the start,
  // the time played. Paused at 12 seconds of 75, it shows the 12. Loading and failing put words in
  // its place.
  const elapsed = state === 'playing' || seconds > 0 ? voiceTime(seconds * 1000) : total;
  return (
    <Pressable tabIndex={-1} accessible={false} {...held} style={styles.note}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={LABELS[state](total)}
        aria-busy={state === 'loading'}
        hitSlop={6}
        onPress={toggle}
        {...held}
        style={({ pressed }) => [
          styles.play,
          { backgroundColor: mine ? c.meInk : c.accent, opacity: pressed ? 0.8 : 1 },
        ]}
      >
        {state === 'loading' ? (
          <Spinner color={mine ? c.me : c.accentInk} />
        ) : (
          <Icon name={state === 'playing' ? 'pause' : 'play'} size={20} color={mine ? c.me : c.accentInk} />
        )}
      </Pressable>
      <View style={styles.rest}>
        <Waveform
          peaks={peaks}
          color={ink}
          progress={durationMs > 0 ? Math.min(1, seconds / length) : 0}
          told={`${voiceTime(seconds * 1000)} of ${total}`}
          onSeek={(fraction) => seekVoice(id, fraction * length)}
          held={held}
        />
        <View style={styles.below}>
          <Text
            size={12}
            // The seconds that pass aren't read out.
            accessibilityLiveRegion={state === 'loading' || state === 'failed' ? 'polite' : 'none'}
            style={[styles.time, { color: quiet }]}
          >
            {state === 'failed' ? "Can't play this. Try again" : state === 'loading' ? 'Loading…' : elapsed}
          </Text>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={`Playback speed ${speed}×. Change speed`}
            hitSlop={8}
            onPress={() => setFirstSpeed(nextVoiceSpeed(id, speed))}
            {...held}
            style={[styles.speed, { backgroundColor: mine ? washOnMine(c, 0.32) : c.surface2 }]}
          >
            <Text size={12} weight="bold" style={{ color: ink }}>{`${speed}×`}</Text>
          </Pressable>
        </View>
      </View>
    </Pressable>
  );
}

/**
 * Looked up by state, so a new state needs an entry here. Each is called with the total length;
 * playing and loading have no use for it.
 */
const LABELS = {
  playing: () => 'Pause voice message',
  paused: (length: string) => `Play voice message, ${length}`,
  loading: () => 'Loading voice message',
  failed: (length: string) => `Can't play voice message, ${length}. Try again`,
};

const styles = StyleSheet.create({
  note: { width: WIDTH, maxWidth: '100%', flexDirection: 'row', gap: 10, paddingVertical: 2 },
  play: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  rest: { flex: 1, gap: 2 },
  below: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  time: { flexShrink: 1, fontVariant: ['tabular-nums'] },
  speed: { minWidth: 36, alignItems: 'center', borderRadius: 10, paddingHorizontal: 7, paddingVertical: 2 },
});
