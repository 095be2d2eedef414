/*
 * Stacks the layers of a call between two, from back to front: my camera's preview, the voice
 * stage with the other's face, their video, the tag about their state, and my small picture. The
 * voice stage goes only when the partner's video reports through onSeen that it can be seen, so no
 * empty picture shows in between.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import type { Person } from '@/core/records';
import { CallVideo } from '@/platform/CallVideo';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { type CallTile, useCall } from '../engine/useCall';
import { useCallChat, useExpected } from './callFacts';
import { PartnerTag } from './PartnerTag';
import { PartnerVideo } from './PartnerVideo';
import { SelfPip } from './SelfPip';
import { useCallSpace } from './useCallSpace';
import { VoiceStage } from './VoiceStage';

type Props = {
  /** None before somebody has come. */
  partner?: CallTile;
  myCamera?: CallVideoTrack | null;
  /** My camera fills the window while it rings. */
  preview?: CallVideoTrack | null;
  ringing: boolean;
  personOf: (id: string) => Person;
};

/** The other one: their video, or their face until it comes. And me in a corner, when I'm seen. */
export function FaceToFace({ partner, myCamera, preview, ringing, personOf }: Props) {
  const frontCamera = useCall((s) => s.frontCamera);
  const { top, bottom, landscape } = useCallSpace();
  const expected = useExpected();
  const chat = useCallChat();
  // Before a partner has a tile, the expected person stands in for them.
  const person = partner ? personOf(partner.userId) : expected;
  const camera = partner?.camera;
  // Holds the track itself and not a flag: when the partner's camera gives a new track, it no
  // longer equals this one, and their face is back until the new video is seen.
  const [seen, setSeen] = useState<CallVideoTrack | null>(null);
  // While the preview fills the window there's no corner picture, so my camera is never drawn
  // twice.
  const corner = preview ? null : myCamera;
  return (
    <>
      {preview && (
        <Animated.View entering={FadeIn.duration(300)} style={StyleSheet.absoluteFill}>
          <CallVideo track={preview} mirror={frontCamera} style={StyleSheet.absoluteFill} />
          <View style={styles.veil} />
        </Animated.View>
      )}
      {(!camera || seen !== camera) && (
        <Animated.View exiting={FadeOut.duration(200)} style={StyleSheet.absoluteFill}>
          <VoiceStage
            person={person}
            group={chat?.kind === 'group' ? chat : undefined}
            ringing={ringing}
            speaking={partner?.speaking}
            isSeen={Boolean(corner)}
          />
        </Animated.View>
      )}
      {camera && <PartnerVideo camera={camera} onSeen={() => setSeen(camera)} />}
      {partner && <PartnerTag tile={partner} person={person} />}
      {corner && (
        <SelfPip
          track={corner}
          mirror={frontCamera}
          top={top + 6}
          bottom={bottom + 10}
          landscape={landscape}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  veil: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(18,13,11,0.35)' },
});
