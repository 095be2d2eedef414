import { Share } from 'react-native';
import { onForegroundChange } from '@/platform/foreground';
import { keepRunning } from '../keepRunning';

type Shared = {
  title: string;
  message: string;
  url?: string;
  /** Over the apps to choose from. */
  chooserTitle: string;
};

/** False when the phone can't share. Closing the sheet without sharing is no failure. */
export async function openShareSheet({ title, message, url, chooserTitle }: Shared): Promise<boolean> {
  const release = keepRunning();
  try {
    await Share.share({ title, message, url }, { dialogTitle: chooserTitle, subject: title });
  } catch (error) {
    release();
    return error instanceof Error && error.name === 'AbortError';
  }
  // The phone answers as soon as the sheet is open. It is over when the app is in front again.
  const stop = onForegroundChange((front) => {
    if (!front) return;
    stop();
    release();
  });
  return true;
}
