/*
 * Shows a small label at the lower left with one state of the partner, or nothing at all. stateOf
 * picks the state, whose text serves as the key for the icon, as the end of the sentence and as
 * the React key, so a change of state fades one tag out and another in.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { call } from '@/ui/theme';
import type { CallTile } from '../engine/useCall';
import { TALKING } from './tileVisuals';
import { useCallSpace } from './useCallSpace';

/** What the other one's picture doesn't tell: that they talk, or that their network has gone. */
export function PartnerTag({ tile, person }: { tile: CallTile; person: Person }) {
  const { bottom, insets } = useCallSpace();
  const state = stateOf(tile);
  if (!state) return null;
  const icon = ICONS[state];
  return (
    <Animated.View
      key={state}
      accessibilityLiveRegion={icon ? 'polite' : 'none'}
      entering={FadeIn.duration(160)}
      exiting={FadeOut.duration(160)}
      style={[styles.tag, { left: 16 + insets.left, bottom }]}
    >
      {icon ? <Icon name={icon} size={16} color={call.ink} /> : <View style={styles.dot} />}
      <Text size={14} weight="bold" numberOfLines={1} style={styles.text}>
        {`${firstNameOf(person)} is ${state}`}
      </Text>
    </Animated.View>
  );
}

/**
 * The keys must be the very strings that stateOf returns. A null icon means the glowing dot, and
 * also that screen readers don't announce the tag, which would otherwise happen at each pause in
 * speech.
 */
const ICONS = { 'reconnecting…': 'refresh', talking: null } as const;

/**
 * Being lost comes first, even if the tile still says that they speak. False means no tag.
 */
function stateOf({ lost, micMuted, speaking, camera }: CallTile) {
  if (lost) return 'reconnecting…';
  // Without video, their face shows it.
  return speaking && !micMuted && camera !== null && 'talking';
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
