import { Keyboard } from 'react-native';
import { type ChoiceItem, chooseFrom } from '@/ui/overlays';
import { addDocuments, addMedia } from './pickers';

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
  if (choice !== 'photos' && choice !== 'camera' && choice !== 'file') return choice;
  if (choice === 'file') await addDocuments(chatId);
  else await addMedia(chatId, choice === 'camera' ? 'camera' : 'library');
  return null;
}
