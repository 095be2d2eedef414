import { api } from '@/core/api';
import { tap } from '@/core/device/sounds';
import { whileSignedIn } from '@/core/late';
import { untold } from '@/core/patience';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { currentCopy, hasReacted, setReaction } from '@/core/stores/changeMessage';
import { tellRefusal } from '../tellRefusal';

const haveReacted = (message: Message, emoji: string) =>
  hasReacted(currentCopy(message), emoji, useSession.getState().user?.id ?? '');

/** Adds my reaction, or takes it back. It shows at once. */
export async function react(message: Message, emoji: string): Promise<void> {
  const on = !haveReacted(message, emoji);
  if (on) tap.light();
  const result = await setReaction(message, emoji, on);
  if (!result.ok) await tellRefusal(message.conversationId, "Couldn't react", result.message);
}

/** Sends a swarm of the emoji over the chat, together with my reaction. */
export async function sendFireflies(message: Message, emoji: string): Promise<void> {
  if (!haveReacted(message, emoji)) react(message, emoji);
  const result = await whileSignedIn(untold(() => api.fireflies(message.conversationId, emoji)));
  if (!result.ok) await tellRefusal(message.conversationId, "Couldn't send fireflies", result.message);
}
