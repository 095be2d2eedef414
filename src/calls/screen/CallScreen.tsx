import { useFocusEffect, useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSteady } from '@/core/useSteady';
import { leaveCall } from '@/navigation';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { SystemBars } from '@/platform/SystemBars';
import { onSystemBack } from '@/platform/systemBack';
import { allowRotation, lockPortrait } from '@/ui/orientation';
import { Reachable } from '@/ui/Reachable';
import { call, ThemeOverride } from '@/ui/theme';
import { useCall } from '../engine/useCall';
import { useSmallWindow } from '../pip/useSmallWindow';
import { StartWatchSheet } from '../watch/StartWatchSheet';
import { AddToCall } from './AddToCall';
import { CallDiagnostics } from './CallDiagnostics';
import { CallHeader } from './CallHeader';
import { Controls } from './Controls';
import { SoloCountdown } from './SoloCountdown';
import { Stage } from './Stage';
import { useWatchForm } from './useWatchForm';
import { WatchButton } from './WatchButton';
import { WatchLayer } from './WatchLayer';

/** The direct or group call that I'm in. */
export function CallScreen() {
  const [pinned, setPinned] = useState<string | null>(null);
  const [sheet, setSheet] = useState<'add' | 'diagnostics' | 'watch' | null>(null);
  const close = () => setSheet(null);
  // A phone would draw its videos through the small window's own.
  const isSmall = useSmallWindow((s) => s.is);
  const form = useWatchForm();
  const chooseVideo = () => setSheet('watch');
  const leave = useLeave();
  useFocusEffect(() => whileInFront(leave));
  const isStillWriting = useStillWriting(form.watch !== null);
  return (
    <ThemeOverride mode="dark">
      <SystemBars ink="light" />
      <View style={styles.screen}>
        <Reachable
          when={!form.watch || form.mode !== 'full'}
          pointerEvents={isStillWriting ? 'none' : 'auto'}
          style={styles.fill}
        >
          {!isSmall && !form.fills && (
            <Stage pinned={pinned} onPin={(id) => setPinned((held) => (held === id ? null : id))} />
          )}
          <CallHeader
            watch={form.watch}
            onLeave={leave}
            onAdd={() => setSheet('add')}
            onChangeVideo={chooseVideo}
            onDiagnostics={() => setSheet('diagnostics')}
          />
          {!form.fills && <SoloCountdown />}
          <Controls>
            <WatchButton form={form} onChoose={chooseVideo} />
          </Controls>
        </Reachable>
        <WatchLayer form={form} isSmall={isSmall} />
      </View>
      {sheet === 'watch' && <StartWatchSheet changing={form.watch !== null} onClose={close} />}
      {sheet === 'diagnostics' && <CallDiagnostics onClose={close} />}
      {sheet === 'add' && <AddToCall onClose={close} />}
    </ThemeOverride>
  );
}

/**
 * Leaves the screen, and the call goes on. When that ends, the screen leaves by itself, but not what lies above it, such
 * as a chat that a notification opened.
 */
function useLeave() {
  const isOver = useCall((s) => !s.call && !s.connecting);
  const chat = useCall((s) => s.call?.conversationId ?? s.chatId);
  const [from] = useState(chat);
  const [to, setTo] = useState(chat);
  if (chat && chat !== to) setTo(chat);
  const isInFront = useIsFocused();
  useEffect(() => {
    if (isOver && isInFront) leaveCall(from, to);
  }, [isOver, isInFront, from, to]);
  return () => leaveCall(from, to);
}

/** How long letters are still pressed on a keyboard that has just gone. */
const LATE_MS = 1000;

/**
 * True for a moment after a video was stopped while I wrote below it: in the keyboard's place lie the call's buttons, and
 * the next letter would leave the call, or turn the camera on.
 */
function useStillWriting(isWatching: boolean) {
  const isWriting = useKeyboardHeight() > 0 && isWatching;
  return useSteady(isWriting, LATE_MS) && !isWatching;
}

/** A phone may be turned, and its back button never closes the app. */
function whileInFront(leave: () => void) {
  allowRotation();
  const stop = onSystemBack(() => {
    leave();
    return true;
  });
  return () => {
    stop();
    lockPortrait();
  };
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: call.bg },
  fill: { flex: 1 },
});
