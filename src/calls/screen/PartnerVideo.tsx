import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { CallVideo } from '@/platform/CallVideo';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { useWindowSize } from '@/platform/windowSize';
import { Text } from '@/ui/controls';
import { call } from '@/ui/theme';
import { TALKING } from './tileVisuals';
import { useCallSpace } from './useCallSpace';

type Props = {
  partner: Person;
  camera: CallVideoTrack;
  speaking: boolean;
  onSeen: () => void;
};

const UPRIGHT = 16 / 9;

/** A direct video call: the other one in the whole window. */
export function PartnerVideo({ partner, camera, speaking, onSeen }: Props) {
  const { top, bottom, insets } = useCallSpace();
  const { width, height } = useWindowSize();
  // What an upright camera leaves free lies under the controls, and if it's more, under the header, too.
  const free = Math.max(0, height - width * UPRIGHT);
  const above = free > bottom ? top : 0;
  return (
    <>
      <CallVideo
        track={camera}
        contain
        onSeen={onSeen}
        style={{ ...StyleSheet.absoluteFill, top: above, bottom: free - above }}
      />
      {speaking && (
        <Animated.View
          entering={FadeIn.duration(160)}
          exiting={FadeOut.duration(160)}
          style={[styles.tag, { left: 16 + insets.left, bottom }]}
        >
          <View style={styles.dot} />
          <Text size={14} weight="bold" numberOfLines={1} style={styles.text}>
            {firstNameOf(partner)} is talking
          </Text>
        </Animated.View>
      )}
    </>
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
