import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { useSteady } from '@/core/useSteady';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { call } from '@/ui/theme';
import type { CallTile } from '../engine/useCall';
import { TALKING } from './tileVisuals';
import { useCallSpace } from './useCallSpace';

/** Whoever has just come opens their microphone a moment later. */
const OPENING_MS = 1500;

/** Whether the other one of a direct call is talking, or can't be heard. Without video, their face shows who talks. */
export function PartnerTag({ tile, person }: { tile: CallTile; person: Person }) {
  const { bottom, insets } = useCallSpace();
  const wasMuted = useSteady(tile.micMuted, OPENING_MS, false);
  const isMuted = tile.micMuted && wasMuted;
  const isTalking = tile.speaking && !tile.micMuted && tile.camera !== null;
  if (!isMuted && !isTalking) return null;
  return (
    <Animated.View
      key={isMuted ? 'muted' : 'talking'}
      accessibilityLiveRegion={isMuted ? 'polite' : 'none'}
      entering={FadeIn.duration(160)}
      exiting={FadeOut.duration(160)}
      style={[styles.tag, { left: 16 + insets.left, bottom }]}
    >
      {isMuted ? <Icon name="micOff" size={16} color={call.ink} /> : <View style={styles.dot} />}
      <Text size={14} weight="bold" numberOfLines={1} style={styles.text}>
        {firstNameOf(person)} is {isMuted ? 'muted' : 'talking'}
      </Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  tag: {
    position: 'absolute',
    maxWidth: '70%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderRadius: 16,
    paddingHorizontal: 12,
    paddingVertical: 7,
    backgroundColor: 'rgba(18,13,11,0.62)',
  },
  dot: {
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: TALKING,
    boxShadow: `0 0 8px 2px ${TALKING}`,
  },
  text: { flexShrink: 1, color: call.ink },
});
