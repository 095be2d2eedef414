/*
 * Opens the camera, the photo library or the document picker, and passes what was chosen to
 * `addFiles`, which checks number and size.
 */
import { getDocumentAsync } from 'expo-document-picker';
import { keepRunning } from '@/core/keepRunning';
import { sameSession } from '@/core/late';
import { changeWriting } from '@/core/stores/writing';
import { inform } from '@/ui/overlays';
import { type PhotoSource, pickChatMedia, tellNoCamera } from '@/ui/photos/pickPhotos';
import { addFiles, fileKind, freePlaces } from './uploads';

export async function addMedia(chatId: string, source: PhotoSource): Promise<void> {
  const noteCamera = (cameraSince?: number) => changeWriting(chatId, (now) => ({ ...now, cameraSince }));
  // Noted before the camera opens: if the app ends behind it, the mark remains, and
  // `resumeUploads` looks for the photo at the next start.
  if (source === 'camera') noteCamera(Date.now());
  // A full tray still asks for one, as 10 - 10 = 0 becomes 1; `addFiles` then says that there's no
  // room.
  const picked = await pickChatMedia(source, Math.max(1, freePlaces(chatId)));
  if (source === 'camera') noteCamera();
  if (picked === 'denied') {
    tellNoCamera();
  } else if (picked) {
    addFiles(
      chatId,
      picked.map(({ uri, name, size, type, video }) => ({
        ...{ uri, name, size },
        ...(video ? { kind: 'video' } : { kind: 'image', raw: type }),
      })),
      { isOnlyHere: source === 'camera' },
    );
  }
}

export async function addDocuments(chatId: string): Promise<void> {
  const picked = keepRunning();
  // Files that were picked in a session that has ended meanwhile are dropped.
  const current = sameSession();
  try {
    const { assets } = await getDocumentAsync({ multiple: true, base64: false });
    if (!current()) return;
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
    // Runs after a choice, a failure and the early return alike.
    picked();
  }
}
