import { useState } from 'react';
import { forgetLocalFile, localFileOf } from '@/core/localFiles';
import type { Attachment } from '@/core/records';
import { Picture } from '@/platform/Picture';
import type { PictureProps } from '@/platform/pictureProps';
import { imageSource } from './sources';

type Props = Omit<PictureProps, 'source' | 'fadeMs'> & {
  conversationId: string;
  photo: Attachment;
  variant: 'preview' | 'full';
};

/**
 * A photo of a message. One that I sent from here is drawn from the picked file: it is there at once, and nothing
 * changes when the server has the message.
 */
export function Photo({ conversationId, photo, variant, onError, ...props }: Props) {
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
      onError={file === undefined ? onError : takeFromServer}
      {...props}
    />
  );
}
