/*
 * Hands a picture's props to expo-image, which loads, keeps and fades it in.
 */
import { Image } from 'expo-image';
import type { PictureProps } from './pictureProps';

/**
 * `focus` counts in percent from the top: where `cover` cuts the height, 0 keeps the upper edge
 * and 50 the middle.
 */
export const Picture = ({
  source,
  fit = 'cover',
  focus = 50,
  fadeMs,
  blur,
  label,
  onLoad,
  onError,
  style,
}: PictureProps) => (
  <Image
    source={source}
    contentFit={fit}
    contentPosition={{ left: '50%', top: `${focus}%` }}
    cachePolicy={source.leavesNoFile ? 'memory' : 'disk'}
    transition={fadeMs}
    blurRadius={blur}
    accessible={label !== undefined}
    accessibilityLabel={label}
    onLoad={onLoad}
    onError={onError}
    style={style}
  />
);
