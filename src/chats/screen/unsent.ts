import { keepRunning } from '@/core/keepRunning';
import { onSignOut, useSession } from '@/core/session';

/** What was being written in chats that were left. It waits there until the user comes back, or signs out. */
const unsent = new Map<string, { text: string; letRestart: () => void }>();

export function keepUnsent(chatId: string, text: string) {
  // A chat that closes because of a sign-out leaves nothing to whoever signs in next.
  if (!text.trim() || useSession.getState().status !== 'signedIn') return;
  unsent.set(chatId, { text, letRestart: keepRunning() });
}

export function takeUnsent(chatId: string): string {
  const kept = unsent.get(chatId);
  unsent.delete(chatId);
  kept?.letRestart();
  return kept?.text ?? '';
}

onSignOut(() => {
  for (const chatId of unsent.keys()) takeUnsent(chatId);
});
