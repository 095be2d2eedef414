import { authHeaders, path, url } from '@/core/http';
import type { Attachment } from '@/core/records';
import { authImage } from '@/ui/pictures';

/**
 * The forms in which the server keeps a file: a photo reduced or whole (as WebP), the file as it was uploaded, a video
 * to be played and its still picture.
 */
type Variant = 'preview' | 'full' | 'file' | 'video' | 'poster';

const variantPath = (conversationId: string, { id }: Attachment, variant: Variant) =>
  path`/conversations/${conversationId}/attachments/${id}/${variant}`;

export const attachmentUrl = (conversationId: string, attachment: Attachment, variant: Variant) =>
  url(variantPath(conversationId, attachment, variant));

/** For players, which fetch by themselves. */
export const streamSource = (conversationId: string, attachment: Attachment, variant: 'file' | 'video') => ({
  uri: attachmentUrl(conversationId, attachment, variant),
  headers: authHeaders(),
});

/** Its key names neither the chat nor the session: a phone keeps the picture for good. */
export const imageSource = (conversationId: string, attachment: Attachment, variant: Variant) =>
  authImage(variantPath(conversationId, attachment, variant), `att-${attachment.id}-${variant}`);

export const posterSource = (conversationId: string, attachment: Attachment) =>
  imageSource(conversationId, attachment, 'poster');
