import * as SplashScreen from 'expo-splash-screen';
import { Linking } from 'react-native';
import { installErrorReports } from '@/core/device/errorReports';
import { followPassingSessions } from '@/core/passingSession';
import { restoreSession } from '@/core/session';
import { loadPhonePrefs } from '@/core/stores/phonePrefs';
import { wait } from '@/core/wait';
import { closeDialogs } from '@/ui/layers/layers';
import { loadLooks } from '@/ui/looks';
import { watchReduceMotion } from '@/ui/motion';
import { lockPortrait } from '@/ui/orientation';

const LOOKS_WAIT_MS = 300;

/** Before anything is drawn. */
export function prepare() {
  installErrorReports();
  SplashScreen.preventAutoHideAsync().catch(() => {});
}

let started: Promise<unknown> | undefined;

/**
 * Settles when the first frame can be drawn in the looks that the user chose, or without them if they keep it. A phone
 * can close the app's window and open another one while its code runs on: who is signed in there stays so.
 */
export function start(): Promise<unknown> {
  started ??= begin();
  return started;
}

function begin() {
  lockPortrait();
  watchReduceMotion();
  // A tapped notification opens a chat. What is chosen in a sheet that still lay above it would go to the one before.
  Linking.addEventListener('url', closeDialogs);
  const looks = loadLooks();
  loadPhonePrefs();
  restoreSession().then(followPassingSessions);
  return Promise.race([looks, wait(LOOKS_WAIT_MS)]);
}

/** What error reports call the screen: its path without anybody's id, nor a code that lets somebody in. */
export const placeOf = (path: string) =>
  path.replace(/[\da-f]{8}-[\da-f-]{27}/gi, ':id').replace(/^\/(i|qr-login)\/.*/, '/$1/:code') || 'app';
