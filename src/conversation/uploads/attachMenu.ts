import { getDocumentAsync } from 'expo-document-picker';
import { Keyboard } from 'react-native';
import { APP_SETTINGS } from '@/core/config';
import { keepRunning } from '@/core/keepRunning';
import type { PickedFile } from '@/core/stores/writing';
import { looksLikeVideo } from '@/rules';
import { type ChoiceItem, chooseFrom, inform } from '@/ui/overlays';
import { type PhotoSource, pickChatMedia } from '@/ui/photos';
import { addFiles, freePlaces } from './uploads';

/**
 * Asks what is to be sent, and puts chosen photos and files into the chat's tray. Answers with the key of one of the
 * caller's own `others`, if that was chosen.
 */
export async function attachMenu(chatId: string, others: ChoiceItem[] = []): Promise<string | null> {
  Keyboard.dismiss();
  const choice = await chooseFrom(
    [
      { key: 'photos', label: 'Photos & videos', icon: 'photo' },
      { key: 'camera', label: 'Camera', icon: 'camera' },
      { key: 'file', label: 'File', icon: 'file' },
      ...others,
    ],
    'Send',
  );
  if (choice === 'photos') await addMedia(chatId, 'library');
  else if (choice === 'camera') await addMedia(chatId, 'camera');
  else if (choice === 'file') await addDocuments(chatId);
  else return choice;
  return null;
}

async function addMedia(chatId: string, source: PhotoSource) {
  const picked = await pickChatMedia(source, Math.max(1, freePlaces(chatId)));
  if (picked === 'denied') {
    inform('Camera not allowed', `Allow Quivel to use the camera in ${APP_SETTINGS}.`);
  } else if (picked) {
    addFiles(
      chatId,
      picked.map(({ uri, name, size, video }) => ({ uri, name, size, kind: video ? 'video' : 'image' })),
    );
  }
}

async function addDocuments(chatId: string) {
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

export function fileKind(name: string, type: string): PickedFile['kind'] {
  if (type.startsWith('image/')) return 'image';
  return type.startsWith('video/') || looksLikeVideo(name) ? 'video' : 'file';
}
