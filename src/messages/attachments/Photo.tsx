import { useState } from 'react';
import type { ImageStyle, StyleProp } from 'react-native';
import { forgetLocalFile, localFileOf } from '@/core/localFiles';
import type { Attachment } from '@/core/records';
import { Picture } from '@/platform/Picture';
import { imageSource } from './sources';

type Props = {
  conversationId: string;
  photo: Attachment;
  variant: 'preview' | 'full';
  fit?: 'cover' | 'contain';
  label?: string;
  style: StyleProp<ImageStyle>;
};

/**
 * A photo of a message. One that I sent from here is drawn from the picked file: it is there at once, and nothing
 * changes when the server has the message.
 */
export function Photo({ conversationId, photo, variant, ...props }: Props) {
  const [file, setFile] = useState(() => localFileOf(photo.id));
  const source = file === undefined ? imageSource(conversationId, photo, variant) : { uri: file };
  const takeFromServer = () => {
    forgetLocalFile(photo.id);
    setFile(undefined);
  };
  return (
    <Picture
      source={source}
      fadeMs={150}
      onError={file === undefined ? undefined : takeFromServer}
      {...props}
    />
  );
}
