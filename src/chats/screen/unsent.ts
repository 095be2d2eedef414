import { keepRunning } from '@/core/keepRunning';
import type { Message } from '@/core/records';
import { onSignOut, useSession } from '@/core/session';

type Unsent = {
  text: string;
  /** What it answers. */
  reply?: Message;
};

/** What was being written in chats that were left. It waits there until the user comes back, or signs out. */
const unsent = new Map<string, Unsent & { letRestart: () => void }>();

export function keepUnsent(chatId: string, { text, reply }: Unsent) {
  // A chat that closes because of a sign-out leaves nothing to whoever signs in next.
  if (!text.trim() || useSession.getState().status !== 'signedIn') return;
  // A chat can be open twice, one screen above another.
  takeUnsent(chatId);
  unsent.set(chatId, { text, reply, letRestart: keepRunning() });
}

export function takeUnsent(chatId: string): Unsent | undefined {
  const kept = unsent.get(chatId);
  unsent.delete(chatId);
  kept?.letRestart();
  return kept;
}

onSignOut(() => {
  for (const chatId of unsent.keys()) takeUnsent(chatId);
});
