import { getDocumentAsync } from 'expo-document-picker';
import { keepRunning } from '@/core/keepRunning';
import { makesVideosSmaller } from '@/platform/smallerVideo';
import { VIDEO_MAX_BYTES } from '@/rules';
import { inform } from '@/ui/overlays';
import { type PhotoSource, pickChatMedia, tellNoCamera } from '@/ui/photos/pickPhotos';
import { shapeToSend } from '@/ui/photos/shapeToSend';
import { addFiles, fileKind, freePlaces } from './uploads';

export async function addMedia(chatId: string, source: PhotoSource): Promise<void> {
  const picked = await pickChatMedia(source, Math.max(1, freePlaces(chatId)));
  if (picked === 'denied') {
    tellNoCamera();
  } else if (picked) {
    addFiles(
      chatId,
      picked.map((media) => {
        const { uri, name, size, type, video } = media;
        if (!video) return { uri, name, size, kind: 'image', raw: type };
        const isTooBig = makesVideosSmaller && size !== null && size > VIDEO_MAX_BYTES;
        return { uri, name, size, kind: 'video', shape: isTooBig ? shapeToSend(media) : undefined };
      }),
    );
  }
}

export async function addDocuments(chatId: string): Promise<void> {
  const picked = keepRunning();
  try {
    const { assets } = await getDocumentAsync({ multiple: true, base64: false });
    addFiles(
      chatId,
      (assets ?? []).map(({ uri, name, size, mimeType = '' }) => ({
        uri,
        name,
        size: size ?? null,
        kind: fileKind(name, mimeType),
      })),
    );
  } catch {
    inform("Couldn't open that file", 'Try again, or pick a different file.');
  } finally {
    picked();
  }
}
