/*
 * Shows the call with its header, a shared video or screen, the tiles, notices and controls, or
 * the way back into voice when there is no call. VoiceStage makes that choice and Call does the
 * rest, so the call's hooks run only while it's drawn. The shared video is settled first, because
 * the sizes from useStageSpace depend on whether there is one. Those sizes then go to the video,
 * the screen and the tiles alike.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { hangUp } from '@/calls/engine/leave';
import { useCall } from '@/calls/engine/useCall';
import { useSmallWindow } from '@/calls/pip/useSmallWindow';
import { useIsInWay, useSharedVideo } from '@/calls/screen/useWatchForm';
import { useIsMutedHere } from '@/calls/voiceEntry';
import { StartWatchSheet } from '@/calls/watch/StartWatchSheet';
import { useCx } from '@/core/stores/constellations';
import { N } from '@/ui/night/palette';
import { type LastVoice, NotInVoice } from './NotInVoice';
import { StageControls } from './StageControls';
import { StageHeader } from './StageHeader';
import { StageNotice } from './StageNotice';
import { StageScreen } from './StageScreen';
import { StageTiles } from './StageTiles';
import { useStageSpace } from './stageSpace';
import { WatchingHere } from './WatchingHere';
import { WhoSheet } from './WhoSheet';

type Props = {
  /** In a wide window: how much of it stands beside the stage. */
  beside?: number;
  /** After I have left the nebula from here. */
  onLeave?: () => void;
  /** Offered again when I'm in none. */
  last?: LastVoice;
};

/** The call of the voice nebula that I'm in. */
export function VoiceStage({ last, ...props }: Props) {
  // Both are needed: a call without voice isn't one of a nebula, and then NotInVoice is drawn.
  const isIn = useCall(({ call, voice }) => call !== null && voice !== null);
  // A phone would draw its videos through the small window's own.
  const isSmall = useSmallWindow((s) => s.is);
  // In the small window nothing but the empty background is left here, and Call is unmounted
  // together with its open sheet.
  return (
    <View style={styles.stage}>{isIn ? !isSmall && <Call {...props} /> : <NotInVoice last={last} />}</View>
  );
}

/**
 * A beside above 0 is also what marks the window as wide, so a wide caller has to pass its real
 * width.
 */
function Call({ beside = 0, onLeave }: Omit<Props, 'last'>) {
  const wide = beside > 0;
  const { bottom } = useSafeAreaInsets();
  const watch = useSharedVideo();
  // A video that is in the way counts as none for the layout, and the shared screen gets its
  // place. The controls and the sheet still get watch itself, so they know that there is one.
  const video = useIsInWay(watch) ? null : watch;
  const space = useStageSpace(beside, video !== null);
  const isMuted = useIsMutedHere();
  // One value for both sheets, so that they can't be open at the same time.
  const [sheet, setSheet] = useState<'video' | 'people' | null>(null);
  const close = () => setSheet(null);

  // Reads the stores at the moment of the press, which saves drawing the call again whenever they
  // change. Without the constellation's details the press does nothing.
  function showPeople() {
    const cid = useCall.getState().voice?.constellationId ?? '';
    if (cid in useCx.getState().details) setSheet('people');
  }
  // Hangs up before onLeave, which may go back and take this stage away, as the voice screen's
  // does.
  function leave() {
    hangUp();
    onLeave?.();
  }

  // In a narrow window the column ends with 140 more than the bottom inset, 174 for an inset of
  // 34; a wide one ends with 16.
  return (
    <>
      <StageHeader wide={wide} onPeople={showPeople} />
      <ScrollView
        contentContainerStyle={[
          styles.column,
          { paddingHorizontal: space.edge, paddingBottom: wide ? 16 : bottom + 140 },
        ]}
      >
        <View style={space.isAside ? [styles.row, { gap: space.gap }] : styles.parts}>
          {video ? (
            <WatchingHere watch={video} width={space.videoWidth} hasFacesBeside={space.isAside} />
          ) : (
            <StageScreen height={space.screenHeight} />
          )}
          <View style={space.isAside && { width: space.tileWidth }}>
            <StageTiles {...space} />
          </View>
        </View>
        {isMuted && (
          <StageNotice glyph="micSlash" color={N.amber} text="A moderator muted you. You can still listen." />
        )}
        <StageNotice
          glyph="screen"
          text={`Sharing from a ${wide ? 'tablet' : 'phone'} comes later. You can watch.`}
        />
      </ScrollView>
      <StageControls wide={wide} watch={watch} onVideo={() => setSheet('video')} onLeave={leave} />
      {sheet === 'video' && <StartWatchSheet changing={watch !== null} onClose={close} />}
      {sheet === 'people' && <WhoSheet onClose={close} />}
    </>
  );
}

const styles = StyleSheet.create({
  stage: { flex: 1, backgroundColor: N.deep },
  column: { gap: 10, paddingTop: 6 },
  parts: { gap: 10 },
  row: { flexDirection: 'row', justifyContent: 'center' },
});
