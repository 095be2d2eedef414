/*
 * Puts the seek bar, the play and skip buttons, the time and the sync pill together for one shared
 * video. What is shown comes from the watch state and a ticking clock, and what is pressed goes
 * out through steering. While a finger drags the bar, the dragged time replaces the computed one
 * until the seek has been answered. A live stream has no seek bar and no skips.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { WatchState } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { videoTime } from '@/rules';
import { watchPositionAt } from '@/rules/watchSync';
import { useNow } from '@/ui/clocks';
import { IconButton, Text } from '@/ui/controls';
import { LivePill } from '@/ui/LivePill';
import type { PlayerState } from './playerSync';
import { SeekBar } from './SeekBar';
import { SyncPill } from './SyncPill';
import type { Steering } from './useSteering';
import { look } from './watchLook';
import { watchClock } from './watchStore';

type Props = {
  watch: WatchState;
  player: PlayerState;
  steering: Steering;
  /** Over the video itself. */
  compact?: boolean;
  /**
   * Told true with each move of a drag, and false once the finger lifts or the touch is taken
   * away.
   */
  onDragging?: (isDragging: boolean) => void;
};

/**
 * The paces asked of the clock. A playing video moves the shown seconds on, so it needs a quick
 * one; a paused one stands still and can do with a slow one.
 */
const PLAYING_MS = 500;
const PAUSED_MS = 60_000;
/** To the tenth of a second. */
const watchNow = () => watchClock.now();

/** What acts on the video for everybody. */
export function WatchControls({ watch, player, steering, compact, onDragging }: Props) {
  const { live, playing, site } = watch;
  const { maySteer, steer, playOrPause } = steering;
  const now = useNow(playing ? PLAYING_MS : PAUSED_MS, watchNow);
  // The time under the finger, or null when the clock decides. Zero is a real place, the very
  // start, which is why the fallback below tests for null and not for falsiness.
  const [dragged, setDragged] = useState<number | null>(null);
  // Without a connection nobody knows what the others see.
  const isConnected = useStore((s) => s.connected);
  const [isTelling, setIsTelling] = useState(false);
  // 0 stands for an unknown length: the time then ends in dashes and the bar can't be dragged.
  const length = watch.durationSec ?? 0;
  const position = dragged ?? watchPositionAt(watch, now);

  function drag(to: number | null) {
    setDragged(to);
    onDragging?.(to !== null);
  }
  async function seek(to: number) {
    // A release doesn't go through drag, so the end of dragging has to be told here. It is told
    // before the wait, so the parent doesn't count the server's answer as part of the drag.
    onDragging?.(false);
    // The knob stays where it was let go until the server has answered.
    await steer('seek', to);
    // From here the position follows the watch state again. Cleared before the answer, the knob
    // would jump back to the old place first.
    setDragged(null);
  }

  const time = live ? (
    <LivePill label="● LIVE" />
  ) : (
    <Text size={13} maxFontSizeMultiplier={1.5} style={styles.time}>
      {`${videoTime(position)} / ${length > 0 ? videoTime(length) : '–:––'}`}
    </Text>
  );
  // A player with an error gets no pill. Without a connection the player's own status is set aside
  // for "Catching up…", even if it last said it was in sync.
  const pill = !player.error && (
    <SyncPill status={isConnected ? player.status : 'catching'} onHold={() => setIsTelling(!isTelling)} />
  );
  // Without the right to steer the buttons are dimmed but not disabled: a press still reaches
  // steering.
  const buttons = (
    <View style={[styles.buttons, !maySteer && styles.barred]}>
      {!live && (
        <IconButton
          name="back10"
          label="Back 10 seconds for everyone"
          box={44}
          color={look.ink}
          onPress={() => steer('back')}
          style={styles.round}
        />
      )}
      <IconButton
        name={playing ? 'pause' : 'play'}
        label={playing ? 'Pause for everyone' : 'Play for everyone'}
        box={56}
        size={26}
        color={look.accentInk}
        onPress={playOrPause}
        style={[styles.round, styles.big]}
      />
      {!live && (
        <IconButton
          name="forward10"
          label="Forward 10 seconds for everyone"
          box={44}
          color={look.ink}
          onPress={() => steer('forward')}
          style={styles.round}
        />
      )}
    </View>
  );
  // Compact puts the time at the left of the buttons instead of above the pill, and leaves out the
  // note on the player's limits. The two sides share the spare width equally, which keeps the
  // buttons in the middle.
  return (
    <View style={styles.controls}>
      {!live && (
        <SeekBar
          position={position}
          length={length}
          maySteer={maySteer}
          onDrag={drag}
          onSeek={seek}
          onStep={steer}
        />
      )}
      <View style={styles.row}>
        {compact && <View style={styles.side}>{time}</View>}
        {buttons}
        <View style={[styles.side, styles.end]}>
          {!compact && time}
          {pill}
        </View>
      </View>
      {player.limited && !compact && (
        <Text size={13} style={styles.note}>
          {limits(site)}
        </Text>
      )}
      {isTelling && (
        <Text selectable size={12} style={styles.details}>
          {player.diag || 'player: no details yet'}
        </Text>
      )}
    </View>
  );
}

/**
 * Shown only when the player reports itself as limited. The first two sites have their own
 * reasons; for the others the text asks for the details that a long press on the pill opens.
 */
function limits(site: WatchState['site']) {
  switch (site) {
    case 'dailymotion':
      return "Dailymotion's player can't be kept exactly in step: skips reload the video, and you may need to tap play on it.";
    case 'kick':
      return "Kick's player can't be talked to: pausing reloads the stream, and you may need to tap play on it.";
    default:
      return "Quivel can't talk to the video player right now, so skips and pauses reload the video. Long press the pill above, and pass on to us what it says.";
  }
}

const styles = StyleSheet.create({
  controls: { gap: 4 },
  row: { flexDirection: 'row', alignItems: 'center' },
  side: { flex: 1, alignItems: 'flex-start', gap: 4 },
  end: { alignItems: 'flex-end' },
  time: { color: look.ink, fontVariant: ['tabular-nums'] },
  note: { color: look.muted },
  details: {
    borderRadius: 8,
    padding: 8,
    color: look.ink,
    backgroundColor: look.button,
    fontFamily: 'monospace',
  },
  buttons: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12 },
  barred: { opacity: 0.45 },
  round: { borderRadius: 28, backgroundColor: look.button },
  big: { backgroundColor: look.accent },
});
