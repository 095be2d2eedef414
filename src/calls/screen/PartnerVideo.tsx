import { StyleSheet } from 'react-native';
import { CallVideo } from '@/platform/CallVideo';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { useWindowSize } from '@/platform/windowSize';
import { useCallSpace } from './useCallSpace';

type Props = { camera: CallVideoTrack; onSeen: () => void };

const UPRIGHT = 16 / 9;

/** A direct video call: the other one in the whole window. */
export function PartnerVideo({ camera, onSeen }: Props) {
  const { top, bottom } = useCallSpace();
  const { width, height } = useWindowSize();
  // What an upright camera leaves free lies under the controls, and if it's more, under the header, too.
  const free = Math.max(0, height - width * UPRIGHT);
  const above = free > bottom ? top : 0;
  return (
    <CallVideo
      track={camera}
      contain
      onSeen={onSeen}
      style={{ ...StyleSheet.absoluteFill, top: above, bottom: free - above }}
    />
  );
}
