import * as SplashScreen from 'expo-splash-screen';
import { installErrorReports } from '@/core/device/errorReports';
import { restoreSession } from '@/core/session';
import { prefs } from '@/core/storage';
import { loadPhonePrefs } from '@/core/stores/phonePrefs';
import { wait } from '@/core/wait';
import { watchReduceMotion } from '@/ui/motion';
import { lockPortrait } from '@/ui/orientation';
import { useThemeChoice } from '@/ui/theme';

const LOOKS_WAIT_MS = 300;

/** Before anything is drawn. */
export function prepare() {
  installErrorReports();
  SplashScreen.preventAutoHideAsync().catch(() => {});
}

/** Settles when the first frame can be drawn in the looks that the user chose, or without them if they keep it. */
export function start(): Promise<unknown> {
  lockPortrait();
  watchReduceMotion();
  const looks = loadLooks();
  loadPhonePrefs();
  restoreSession();
  return Promise.race([looks, wait(LOOKS_WAIT_MS)]);
}

function loadLooks() {
  const { set, setAccent, setContrast } = useThemeChoice.getState();
  return Promise.all([
    prefs.get('theme', 'system').then(set),
    prefs.get('accent', 'orange').then(setAccent),
    prefs.get('contrast', 'system').then(setContrast),
  ]);
}

/** What error reports call the screen: its path without anybody's id. */
export const placeOf = (path: string) => path.replace(/[\da-f]{8}-[\da-f-]{27}/gi, ':id') || 'app';
