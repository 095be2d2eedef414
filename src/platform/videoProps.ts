import type { StyleProp, ViewStyle } from 'react-native';

export type VideoState = 'loading' | 'playing' | 'failed';

export type VideoProps = {
  source: { uri: string; headers?: Record<string, string> };
  onState: (state: VideoState) => void;
  /** Something else wants to be heard. It goes on by its own button. */
  hushed: boolean;
  style: StyleProp<ViewStyle>;
};
