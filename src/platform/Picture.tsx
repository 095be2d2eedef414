import { Image } from 'expo-image';
import type { PictureProps } from './pictureProps';

export const Picture = ({ source, fit = 'cover', fadeMs, label, onLoad, onError, style }: PictureProps) => (
  <Image
    source={source}
    contentFit={fit}
    cachePolicy="disk"
    transition={fadeMs}
    accessible={label !== undefined}
    accessibilityLabel={label}
    onLoad={onLoad}
    onError={onError}
    style={style}
  />
);
