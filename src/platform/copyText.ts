import { setStringAsync } from 'expo-clipboard';

/** False when it couldn't be copied. */
export const copyText = (text: string): Promise<boolean> => setStringAsync(text).catch(() => false);
