import { StyleSheet, View } from 'react-native';
import { CallVideo } from '@/platform/CallVideo';
import { useCall } from '../engine/useCall';
import {
  firstRemote,
  isAnswered,
  ownTile,
  ringingIds,
  sharing,
  useCallChat,
  useExpected,
  useMyId,
  usePersonOf,
} from './callFacts';
import { Grid } from './Grid';
import { PartnerVideo } from './PartnerVideo';
import { SharedScreen } from './SharedScreen';
import { useCallSpace } from './useCallSpace';
import { VoiceStage } from './VoiceStage';

type Props = { pinned: string | null; onPin: (id: string) => void };

/** Who is in the call, in the form that shows most of them. */
export function Stage({ pinned, onPin }: Props) {
  const call = useCall((s) => s.call);
  const tiles = useCall((s) => s.tiles);
  const cameraOn = useCall((s) => s.cameraOn);
  const frontCamera = useCall((s) => s.frontCamera);
  const isGroup = useCallChat()?.kind === 'group';
  const personOf = usePersonOf();
  const meId = useMyId();
  const expected = useExpected();
  const { top, bottom, insets } = useCallSpace();

  const partner = firstRemote(tiles);
  const myCamera = ownTile(tiles)?.camera;
  const answered = isAnswered(call, tiles);

  const shared = sharing(tiles);
  if (shared?.screen) {
    return <SharedScreen sharer={shared} screen={shared.screen} tiles={tiles} personOf={personOf} />;
  }
  if (!isGroup && partner?.camera) {
    return (
      <PartnerVideo
        partner={personOf(partner.userId)}
        camera={partner.camera}
        speaking={partner.speaking}
        myCamera={myCamera}
      />
    );
  }
  if (!answered && cameraOn && myCamera) {
    return (
      <View style={StyleSheet.absoluteFill}>
        <CallVideo track={myCamera} mirror={frontCamera} style={StyleSheet.absoluteFill} />
        <View style={styles.veil} />
        <VoiceStage person={expected} ringing />
      </View>
    );
  }
  if (!isGroup) {
    const person = partner ? personOf(partner.userId) : expected;
    return <VoiceStage person={person} ringing={!answered} speaking={partner?.speaking} />;
  }
  return (
    <Grid
      tiles={tiles}
      ringing={call ? ringingIds(call, meId) : []}
      personOf={personOf}
      pinned={pinned}
      onPin={onPin}
      top={top}
      bottom={bottom}
      left={insets.left}
      right={insets.right}
    />
  );
}

const styles = StyleSheet.create({
  veil: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(18,13,11,0.35)' },
});
