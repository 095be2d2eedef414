import { Keyboard } from 'react-native';
import { renewPage } from '@/ui/Later';
import { type ChoiceItem, chooseFrom, inform } from '@/ui/overlays';

const loadPickers = () => import('./pickers');

/**
 * Asks what is to be sent, and puts chosen photos and files into the chat's tray. Answers with the key of one of the
 * caller's own `others`, if that was chosen.
 */
export async function attachMenu(chatId: string, others: ChoiceItem[] = []): Promise<string | null> {
  Keyboard.dismiss();
  // They come while the user still chooses.
  const loading = loadPickers().catch(() => null);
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
  const pickers = await loading;
  if (!pickers) {
    await inform("Couldn't open it", 'Check your connection and try again.');
    renewPage();
  } else if (choice === 'file') await pickers.addDocuments(chatId);
  else await pickers.addMedia(chatId, choice === 'camera' ? 'camera' : 'library');
  return null;
}
