import { lockAsync, OrientationLock, unlockAsync } from 'expo-screen-orientation';
import { Dimensions } from 'react-native';
import { onForegroundChange } from '@/platform/foreground';
import { bigScreenNow } from './layout';

/** Phones are held upright, except in a call. Big screens turn as they like. */
let turnsInCall = false;
let isBig = bigScreenNow();

async function apply() {
  try {
    if (isBig) await unlockAsync();
    else await lockAsync(turnsInCall ? OrientationLock.DEFAULT : OrientationLock.PORTRAIT_UP);
  } catch {
    // A window that can't be turned stays as it is.
  }
}

export function lockPortrait() {
  turnsInCall = false;
  apply();
}

export function allowRotation() {
  turnsInCall = true;
  apply();
}

// A foldable becomes a big screen while the app runs.
Dimensions.addEventListener('change', () => {
  if (bigScreenNow() === isBig) return;
  isBig = !isBig;
  apply();
});

// The lock belongs to the app's window, and a phone can open another one while the code runs on.
onForegroundChange((front) => {
  if (front) apply();
});
