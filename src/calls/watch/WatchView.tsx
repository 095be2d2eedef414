import { type RefObject, useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SERVER_URL } from '@/core/config';
import { pauseVoice } from '@/core/device/voiceNotes';
import { onLive } from '@/core/live/bus';
import type { WatchState } from '@/core/records';
import { PlayerPage } from '@/platform/PlayerPage';
import type { PlayerPageHandle } from '@/platform/playerPageProps';
import { useScreenOn } from '@/platform/screenOn';
import { newPlayerState, type PlayerState, PlayerSync } from './playerSync';

const TICK_MS = 500;

type Props = {
  watch: WatchState;
  /** Goes up by one each time that somebody wants to hear it, or to see it begin. */
  touches: number;
  onState: (state: PlayerState) => void;
  style?: StyleProp<ViewStyle>;
};

/** The shared video itself. It is steered for everybody, so touches don't reach the site's player. */
export function WatchView({ watch, touches, onState, style }: Props) {
  const page = useRef<PlayerPageHandle>(null);
  const { sync, status } = usePlayerSync(page, watch, onState);

  // What was opened without a network shows nothing, and doesn't try again by itself.
  const [tries, setTries] = useState(0);
  const [isUp, setIsUp] = useState(false);
  useEffect(
    () =>
      onLive((kind) => {
        if (kind === 'connected' && !sync.pageIsUp) setTries((before) => before + 1);
      }),
    [sync],
  );
  useEffect(() => {
    const ticking = setInterval(() => sync.tick(), TICK_MS);
    return () => clearInterval(ticking);
  }, [sync]);
  useEffect(() => sync.follow(watch), [sync, watch]);
  useEffect(() => {
    if (touches > 0) sync.touch();
  }, [sync, touches]);
  const { playing } = watch;
  useEffect(() => {
    if (playing) pauseVoice();
  }, [playing]);
  useScreenOn(playing && status !== 'ended');

  const ownControls = watch.site === 'dailymotion' || watch.site === 'kick';
  return (
    <View style={[styles.box, style]}>
      <PlayerPage
        key={tries}
        ref={page}
        url={`${SERVER_URL}/watch/player`}
        onMessage={(text) => {
          sync.hear(text);
          setIsUp(sync.pageIsUp);
        }}
        style={styles.page}
      />
      {/* Until then, a browser or the phone would show there that it found no page. */}
      {!isUp && <View style={[StyleSheet.absoluteFill, styles.box]} />}
      {status !== 'blocked' && !ownControls && <View style={StyleSheet.absoluteFill} />}
    </View>
  );
}

function usePlayerSync(
  page: RefObject<PlayerPageHandle | null>,
  watch: WatchState,
  onState: Props['onState'],
) {
  const [status, setStatus] = useState(newPlayerState.status);
  const [sync] = useState(
    () =>
      new PlayerSync(
        watch,
        (command) => page.current?.send(command),
        (state) => {
          setStatus(state.status);
          onState(state);
        },
      ),
  );
  return { sync, status };
}

const styles = StyleSheet.create({
  box: { backgroundColor: '#000000', overflow: 'hidden' },
  page: { flex: 1 },
});
