import { api } from '@/core/api';
import { tap } from '@/core/device/sounds';
import type { Message, Reaction } from '@/core/records';
import { useSession } from '@/core/session';
import { chatMessages } from '@/core/stores/messages';
import { updateMessage } from '@/core/stores/receive';
import { inform } from '@/ui/overlays';

const myId = () => useSession.getState().user?.id ?? '';

export const hasReacted = ({ reactions }: Pick<Message, 'reactions'>, emoji: string, userId: string) =>
  reactions.some((reaction) => reaction.emoji === emoji && reaction.userIds.includes(userId));

/** The reactions with one person's added or taken away; an emoji that nobody is left with goes. */
function withReaction(reactions: readonly Reaction[], emoji: string, userId: string, on: boolean) {
  const changed = reactions.map((reaction) => {
    if (reaction.emoji !== emoji) return reaction;
    const others = reaction.userIds.filter((id) => id !== userId);
    return { ...reaction, userIds: on ? [...others, userId] : others };
  });
  if (on && !reactions.some((reaction) => reaction.emoji === emoji))
    changed.push({ emoji, userIds: [userId] });
  return changed.filter(({ userIds }) => userIds.length > 0);
}

/** The message as it stands now, which may be newer than the row that was touched. */
export const currentCopy = (message: Message) =>
  chatMessages(message.conversationId).list.find(({ id }) => id === message.id) ?? message;

function setMine(message: Message, emoji: string, on: boolean) {
  const now = currentCopy(message);
  updateMessage({ ...now, reactions: withReaction(now.reactions, emoji, myId(), on) });
}

/** Adds my reaction, or takes it back. It shows at once. */
export async function react(message: Message, emoji: string): Promise<void> {
  const on = !hasReacted(currentCopy(message), emoji, myId());
  if (on) tap.light();
  setMine(message, emoji, on);
  const result = await api.react(message.conversationId, message.id, emoji, on);
  if (result.ok) return updateMessage(result.data);
  setMine(message, emoji, !on);
  await inform("Couldn't react", result.message);
}

/** Sends a swarm of the emoji over the chat, together with my reaction. */
export async function sendFireflies(message: Message, emoji: string): Promise<void> {
  if (!hasReacted(currentCopy(message), emoji, myId())) react(message, emoji);
  const result = await api.fireflies(message.conversationId, emoji);
  if (!result.ok) await inform("Couldn't send fireflies", result.message);
}
