/*
 * Keeps theme, accent and contrast in two places: the store, which changes what is drawn now, and
 * the prefs, from which `loadLooks` fills the store again.
 */
import { prefs } from '@/core/storage';
import { useThemeChoice } from './theme';

/** Changes the looks of the whole app at once, and of its next start. */
export const looks = {
  theme(key: string) {
    useThemeChoice.getState().set(key);
    prefs.set('theme', key);
  },
  accent(key: string) {
    useThemeChoice.getState().setAccent(key);
    prefs.set('accent', key);
  },
  contrast(key: string) {
    useThemeChoice.getState().setContrast(key);
    prefs.set('contrast', key);
  },
};

export async function loadLooks(): Promise<void> {
  const { set, setAccent, setContrast } = useThemeChoice.getState();
  // Each value is set as soon as it is read, without waiting for the other two.
  await Promise.all([
    prefs.get('theme', 'system').then(set),
    prefs.get('accent', 'orange').then(setAccent),
    prefs.get('contrast', 'system').then(setContrast),
  ]);
}
