import type { StyleProp, ViewStyle } from 'react-native';

export type VideoState = 'loading' | 'playing' | 'failed';

export type VideoProps = {
  source: { uri: string; headers?: Record<string, string> };
  /** In a browser, which says nothing by itself while a video is fetched. */
  onState: (state: VideoState) => void;
  style: StyleProp<ViewStyle>;
};
