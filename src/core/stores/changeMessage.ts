import { foreseeMove, type GameMove, hasMoved } from '@/rules/moves';
import { api } from '../api';
import type { ApiResult } from '../http';
import { whileSignedIn } from '../late';
import type { Message, Poll, Reaction } from '../records';
import { useSession } from '../session';
import { change, type Place, removing } from '../unsaved';
import { chatAt } from './chats';
import { chatMessages, heldIn, setChatMessages } from './messages';
import { updateMessage } from './receive';
import { useStore } from './store';

/** A message is held in its chat, and the newest one also by the list of chats. */
function messageAt(message: Message): Place<Message> {
  const { id } = message;
  const chatId = heldIn(message);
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

const myId = () => useSession.getState().user?.id ?? '';

/** Adds my reaction, or takes it back. */
export function setReaction(message: Message, emoji: string, on: boolean) {
  const { conversationId, id } = message;
  const me = myId();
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

/** Deletes it for everybody. Its words stay held until the server has done so. */
export function setDeleted(message: Message) {
  const { conversationId, id } = message;
  return change(
    messageAt(message),
    { deleted: true },
    removing(() => api.deleteMessage(conversationId, id)),
  );
}

/** The poll with one person's choices, all of them. Where nothing changes for an option, it stays the same. */
function withVote(poll: Poll, userId: string, choices: number[]): Poll {
  const options = poll.options.map((option, index) => {
    const { votes } = option;
    if (votes.includes(userId) === choices.includes(index)) return option;
    return {
      ...option,
      votes: choices.includes(index) ? [...votes, userId] : votes.filter((id) => id !== userId),
    };
  });
  return { ...poll, options };
}

/** Chooses an option of a poll, or takes that choice back. */
export function toggleVote(message: Message, index: number) {
  const { conversationId, id } = message;
  const me = myId();
  const { multi = false, options = [] } = currentCopy(message).poll ?? {};
  const mine = options.flatMap(({ votes }, at) => (votes.includes(me) ? [at] : []));
  const others = multi ? mine.filter((at) => at !== index) : [];
  const choices = mine.includes(index) ? others : [...others, index];
  return change(messageAt(message), { poll: (held) => held && withVote(held, me, choices) }, () =>
    api.vote(conversationId, id, choices),
  );
}

export function closePoll(message: Message) {
  const { conversationId, id } = message;
  const now = new Date().toISOString();
  const closed = (held: Message['poll']) => held && { ...held, closedAt: held.closedAt ?? now };
  return change(messageAt(message), { poll: closed }, () => api.closePoll(conversationId, id));
}

/** Makes a move in a message's game. What only the server knows of it, such as a guess's marks, its answer brings. */
export async function playMove(message: Message, move: GameMove): Promise<ApiResult<Message>> {
  const { conversationId, id } = message;
  const me = myId();
  const call = () => api.gameMove(conversationId, id, move);
  const isMade = ({ game }: Message) => !!game && hasMoved(game, me, move);
  if ('reveal' in move) {
    // Asked for again, as `change` does when no answer came, it would skip a question.
    const result = await whileSignedIn(call());
    if (result.ok) updateMessage(result.data);
    return result;
  }
  const isNew = !isMade(currentCopy(message));
  const result = await change(
    messageAt(message),
    { game: (held) => held && foreseeMove(held, me, move) },
    call,
  );
  if (result.ok) {
    if (isMade(result.data)) updateMessage(result.data);
    return result;
  }
  // Only the answer to the first try was lost: the second one came too late.
  const held = currentCopy(message);
  return isNew && isMade(held) ? { ok: true, data: held } : result;
}
