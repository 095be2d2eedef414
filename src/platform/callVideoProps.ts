import type { LocalVideoTrack, RemoteVideoTrack } from 'livekit-client';
import type { ViewStyle } from 'react-native';

export type CallVideoTrack = LocalVideoTrack | RemoteVideoTrack;

export type CallVideoProps = {
  track: CallVideoTrack;
  style?: ViewStyle;
  /** As one sees oneself. */
  mirror?: boolean;
  /** All of the picture, instead of filling the view with it. */
  contain?: boolean;
  /** Above videos of a lower one. */
  zOrder?: number;
  /** The first picture is there. A phone doesn't tell, and says so at once. */
  onSeen?: () => void;
};
