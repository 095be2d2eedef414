import { isNews, mentionsMe } from '@/rules';
import { heldWithoutDeleted } from '../deleted';
import type { Message } from '../records';
import { useSession } from '../session';
import { seesChat } from '../sight';
import { withoutUnsaved } from '../unsaved';
import { chatAt, patchConversation, setTyping } from './chats';
import { withThread } from './history';
import { markChatRead } from './markChatRead';
import { chatMessages, heldIn, hideQuotesOf, isLocal, putMessage } from './messages';
import { tellReceived } from './onReceive';
import { refreshConversations } from './refresh';
import { useStore } from './store';

export { onReceive } from './onReceive';

let isNebula = (_chatId: string) => false;

/** The constellations know which chats are nebulas: these have no place in the list of chats. */
export function setNebulaCheck(check: (chatId: string) => boolean): void {
  isNebula = check;
}

/** Whatever chat it's for: whoever sent it has stopped writing. */
function take(message: Message): void {
  const { conversationId, senderId } = message;
  tellReceived(message);
  putMessage(message);
  setTyping(conversationId, senderId, null);
}

/** Applies a new message, which is read at once by whoever sees it come. `counts` says whether it's unread for me. */
export function receiveMessage(message: Message): { counts: boolean } {
  const { conversationId: chatId, senderId } = message;
  const myId = useSession.getState().user?.id ?? '';
  const isMine = senderId === myId;
  const isSeen = seesChat(chatId);
  take(message);

  const chat = useStore.getState().conversations[chatId];
  if (!chat) {
    if (isNebula(chatId)) return { counts: false };
    refreshConversations();
    return { counts: !isMine };
  }

  const counts = !isSeen && isNews(message, myId);
  const { lastMessage, unreadCount, mentionCount } = withoutUnsaved(chatId, chat);
  const isNewest = !lastMessage || message.createdAt >= lastMessage.createdAt;
  // The list of chats may have been fetched a moment ago, with this message counted in.
  const isCounted = lastMessage !== null && lastMessage.createdAt >= message.createdAt;
  patchConversation(chatId, {
    ...(isNewest && { lastMessage: message, activityAt: message.createdAt }),
    ...(counts && !isCounted && { unreadCount: unreadCount + 1 }),
    ...(counts && !isCounted && mentionsMe(message, myId) && { mentionCount: (mentionCount ?? 0) + 1 }),
  });
  if (isSeen && !isMine) markChatRead(chatId);
  // It may have gone out by itself, or from a device on which I have read the others.
  else if (isMine && unreadCount > 0) refreshConversations();
  return { counts };
}

/** A nebula's counts come with its constellation. */
export const receiveNebulaMessage = take;

/**
 * Takes the changed copy of a message that was sent earlier. Answers whether it says something else than before, or names
 * somebody else: whatever counts or quotes it is out of date then.
 */
export function updateMessage(copy: Message): boolean {
  const message = withThread(copy);
  const { list, hasMore } = chatMessages(heldIn(message));
  const before = list.find(({ id }) => id === message.id);
  const isEdited = message.editedAt !== null && message.editedAt !== before?.editedAt;
  const isOther = message.deleted || isEdited;
  if (isEdited) setTyping(message.conversationId, message.senderId, null);
  // Of a nebula's chat, it may be a reply in a thread that isn't held: nothing tells them apart.
  if (!before && isNebula(message.conversationId)) {
    hideQuotesOf(message);
    return isOther;
  }
  // With no history loaded at all, this one old message would stand where the history begins.
  if (!hasMore || list.some((held) => !isLocal(held))) {
    // It may be the first that is heard of what I have sent.
    tellReceived(message);
    putMessage(message);
  }
  const chat = useStore.getState().conversations[message.conversationId];
  if (chat?.lastMessage) {
    const { id, lastMessage } = chat;
    if (lastMessage.id === message.id) patchConversation(id, { lastMessage: message });
    // It may quote what was deleted.
    else chatAt(id).setState({ lastMessage: heldWithoutDeleted(lastMessage) });
  }
  // It may have counted as unread, or named me. Only the server knows from where on I haven't read.
  if (chat?.unreadCount && isOther) refreshConversations();
  return isOther;
}
