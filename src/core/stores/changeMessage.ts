import { api } from '../api';
import type { Message, Reaction } from '../records';
import { useSession } from '../session';
import { change, type Place } from '../unsaved';
import { chatAt } from './chats';
import { chatMessages, setChatMessages } from './messages';
import { useStore } from './store';

/** A message is held in its chat, and the newest one also by the list of chats. */
function messageAt({ id, conversationId: chatId }: Message): Place<Message> {
  const inList = () => chatMessages(chatId).list.find((held) => held.id === id);
  const asNewest = () => {
    const { lastMessage } = useStore.getState().conversations[chatId] ?? {};
    return lastMessage?.id === id ? lastMessage : undefined;
  };
  return {
    key: id,
    getState: () => inList() ?? asNewest(),
    setState(fields) {
      const { list } = chatMessages(chatId);
      if (inList()) {
        setChatMessages(chatId, {
          list: list.map((held) => (held.id === id ? { ...held, ...fields } : held)),
        });
      }
      const newest = asNewest();
      if (newest) chatAt(chatId).setState({ lastMessage: { ...newest, ...fields } });
    },
  };
}

/** The message as it stands now, which may be newer than the row that was touched. */
export const currentCopy = (message: Message): Message => messageAt(message).getState() ?? message;

export const hasReacted = ({ reactions }: Pick<Message, 'reactions'>, emoji: string, userId: string) =>
  reactions.some((reaction) => reaction.emoji === emoji && reaction.userIds.includes(userId));

/** The reactions with one person's added or taken away; an emoji that nobody is left with goes. */
function withReaction(reactions: Reaction[], emoji: string, userId: string, on: boolean): Reaction[] {
  if (hasReacted({ reactions }, emoji, userId) === on) return reactions;
  if (on && !reactions.some((reaction) => reaction.emoji === emoji)) {
    return [...reactions, { emoji, userIds: [userId] }];
  }
  return reactions
    .map((reaction) => {
      if (reaction.emoji !== emoji) return reaction;
      const { userIds } = reaction;
      return { emoji, userIds: on ? [...userIds, userId] : userIds.filter((id) => id !== userId) };
    })
    .filter(({ userIds }) => userIds.length > 0);
}

/** Adds my reaction, or takes it back. */
export function setReaction(message: Message, emoji: string, on: boolean) {
  const { conversationId, id } = message;
  const me = useSession.getState().user?.id ?? '';
  return change(messageAt(message), { reactions: (held = []) => withReaction(held, emoji, me, on) }, () =>
    api.react(conversationId, id, emoji, on),
  );
}

export function setBody(message: Message, body: string) {
  const { conversationId, id } = message;
  const now = new Date().toISOString();
  return change(messageAt(message), { body, editedAt: (held) => held ?? now }, () =>
    api.editMessage(conversationId, id, body),
  );
}
