import type { Message } from '@/core/records';
import { shortCount } from '@/rules';

/** How many messages of others, event lines aside, came after the one with the id. Oldest first. */
export function newSince(messages: readonly Message[], anchorId: string | null, meId: string): number {
  if (anchorId === null) return 0;
  let count = 0;
  for (let at = messages.length - 1; at >= 0; at--) {
    const message = messages[at];
    if (message?.id === anchorId) return count;
    if (message && message.senderId !== meId && !message.event) count += 1;
  }
  // The message is gone: an echo, say, which the server's copy replaced.
  return 0;
}

export const newLabel = (count: number) => `${shortCount(count)} new`;
