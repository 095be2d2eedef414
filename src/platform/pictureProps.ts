import type { ImageStyle, StyleProp } from 'react-native';

/** A picture of the server, which is asked with these headers and keeps its key, or a file on this device. */
export type PictureSource = {
  uri: string;
  headers?: Record<string, string>;
  cacheKey?: string;
  /** It's for a session that ends with the app. */
  leavesNoFile?: boolean;
};

export type PictureProps = {
  /** The same object for the same picture: another one loads anew. */
  source: PictureSource;
  fit?: 'cover' | 'contain';
  /** How far down lies what has to stay visible where a picture is cut to cover its box, in percent. */
  focus?: number;
  /** How long a picture that wasn't there at once takes to appear. */
  fadeMs?: number;
  /** How far out of focus it is. */
  blur?: number;
  /** What a screen reader says. Without it the picture is only decoration. */
  label?: string;
  onLoad?: () => void;
  onError?: () => void;
  style?: StyleProp<ImageStyle>;
};
