/*
 * Lays out one tile per person in the call, in a row that wraps, and passes each tile its size,
 * whether a moderator muted that person and what a press does. The ids come from a shared hook,
 * while each tile reads its own speaking and camera state from the call store.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useCall } from '@/calls/engine/useCall';
import { tileEntering, tileExiting, tileLayout } from '@/calls/screen/tileMotion';
import { useVoiceEntry } from '@/calls/voiceEntry';
import { useCx } from '@/core/stores/constellations';
import { openMemberSheet } from '../members/memberSheet';
import { VoiceTile } from './VoiceTile';
import { useIdsHere } from './voiceHere';

type Props = { tileWidth: number; tileHeight: number; gap: number };

/** Everybody in the call. Each tile looks after itself, so that only whoever speaks is drawn again. */
export function StageTiles({ tileWidth, tileHeight, gap }: Props) {
  const ids = useIdsHere();
  const cid = useCall((s) => s.voice?.constellationId ?? '');
  const isKnown = useCx((s) => cid in s.details);
  const muted = useVoiceEntry()?.muted;
  // Undefined while the constellation's details aren't in the store, and a tile without it can't
  // be pressed.
  const open = isKnown ? (userId: string) => openMemberSheet(cid, userId) : undefined;
  return (
    <View style={[styles.tiles, { gap }]}>
      {ids.map((id) => (
        <Animated.View key={id} layout={tileLayout} entering={tileEntering} exiting={tileExiting}>
          <VoiceTile
            userId={id}
            width={tileWidth}
            height={tileHeight}
            modMuted={muted?.includes(id) ?? false}
            onPress={open}
          />
        </Animated.View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ tiles: { flexDirection: 'row', flexWrap: 'wrap' } });
