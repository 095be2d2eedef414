import type { Attachment } from '@/core/records';
import { type ViewerPhoto, viewerPhotos } from '@/rules/photoViewer';
import type { PhotosToView } from './viewing';

export type Photos = { list: ViewerPhoto<Attachment>[]; start: number };

/** All photos of the chat, or only those of the message when the chat's messages don't hold the one that was tapped. */
export function photosToView({ message, index, messages = [] }: PhotosToView): Photos {
  const tapped = message.attachments[index]?.id;
  const isTapped = ({ photo }: ViewerPhoto<Attachment>) => photo.id === tapped;
  const ofChat = viewerPhotos(messages);
  const list = ofChat.some(isTapped) ? ofChat : viewerPhotos([message]);
  return { list, start: Math.max(0, list.findIndex(isTapped)) };
}
