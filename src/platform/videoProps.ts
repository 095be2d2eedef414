import type { StyleProp, ViewStyle } from 'react-native';

export type VideoState = 'loading' | 'playing' | 'failed';

export type VideoProps = {
  source: { uri: string; headers?: Record<string, string> };
  onState: (state: VideoState) => void;
  style: StyleProp<ViewStyle>;
};
