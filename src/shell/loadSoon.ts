import { loadIncomingCard } from '@/calls/CallOverlay';
import { once } from '@/core/once';
import { useStore } from '@/core/stores/store';
import { loadSettings } from '@/settings/SettingsTab';
import { loadAhead } from '@/ui/Later';

const AFTER_CHATS_MS = 1000;

/** Fetches what most visits open soon, once the chats have all that they need. */
export const loadSoon = once(() => {
  const stop = useStore.subscribe(({ synced }) => {
    if (!synced.conversations) return;
    stop();
    setTimeout(() => [loadIncomingCard, loadSettings].forEach(loadAhead), AFTER_CHATS_MS);
  });
});
