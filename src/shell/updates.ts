import { checkForUpdateAsync, fetchUpdateAsync, isEnabled, reloadAsync } from 'expo-updates';
import { mayRestart } from '@/core/keepRunning';
import { once } from '@/core/once';
import { useOutbox } from '@/core/stores/outbox';
import { onForegroundChange } from '@/platform/foreground';

const FIRST_CHECK_MS = 30_000;
const CHECK_EVERY_MS = 10 * 60_000;

let isChecking = false;
let lastCheckAt = 0;
let isReady = false;

/** Fetches a new version while the app is used, and changes to it when the app is left. */
export const startUpdates = once(() => {
  if (!isEnabled) return;
  onForegroundChange((front) => (front ? check() : apply()));
  setTimeout(check, FIRST_CHECK_MS);
});

async function check() {
  if (isChecking || isReady || Date.now() - lastCheckAt < CHECK_EVERY_MS) return;
  isChecking = true;
  lastCheckAt = Date.now();
  try {
    const { isAvailable } = await checkForUpdateAsync();
    if (isAvailable) isReady = (await fetchUpdateAsync()).isNew;
  } catch {
    // The next check tries again.
  }
  isChecking = false;
}

/** What would be lost waits for the next time that the app is left. */
async function apply() {
  const isSending = Object.keys(useOutbox.getState().items).length > 0;
  if (!isReady || isSending || !mayRestart()) return;
  await reloadAsync().catch(() => {});
}
