import { inForeground } from '@/platform/foreground';
import { mentionsMe } from '@/rules';
import { api } from '../api';
import { oneAtATime } from '../oneAtATime';
import type { Message } from '../records';
import { onSignOut, useSession } from '../session';
import { withoutUnsaved } from '../unsaved';
import { patchConversation, setTyping } from './chats';
import { withThread } from './history';
import { chatMessages, heldIn, isLocal, putMessage } from './messages';
import { tellReceived } from './onReceive';
import { refreshConversations } from './refresh';
import { useStore } from './store';

export { onReceive } from './onReceive';

export const UNREAD_HOLD_MS = 4000;
const READ_RETRY_MS = 4000;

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
  if (useStore.getState().typing[conversationId]?.[senderId] !== undefined) {
    setTyping(conversationId, senderId, null);
  }
}

/** Applies a new message. `counts` says whether it's unread for me. */
export function receiveMessage(message: Message, { appActive }: { appActive: boolean }): { counts: boolean } {
  const { conversationId: chatId, senderId, event } = message;
  const myId = useSession.getState().user?.id ?? '';
  const isMine = senderId === myId;
  take(message);

  const { conversations, viewing } = useStore.getState();
  const chat = conversations[chatId];
  if (!chat) {
    if (isNebula(chatId)) return { counts: false };
    refreshConversations();
    return { counts: !isMine };
  }

  const isSeen = viewing === chatId && appActive;
  const isMissedCall = event?.type === 'call' && event.status === 'missed';
  const counts = !isMine && !isSeen && (!event || isMissedCall);
  const { lastMessage, unreadCount, mentionCount } = withoutUnsaved(chatId, chat);
  const isNewest = !lastMessage || message.createdAt >= lastMessage.createdAt;
  // The list of chats may have been fetched a moment ago, with this message counted in.
  const isCounted = lastMessage !== null && lastMessage.createdAt >= message.createdAt;
  patchConversation(chatId, {
    ...(isNewest && { lastMessage: message, activityAt: message.createdAt }),
    ...(counts && !isCounted && { unreadCount: unreadCount + 1 }),
    ...(counts && !isCounted && mentionsMe(message, myId) && { mentionCount: (mentionCount ?? 0) + 1 }),
    // Its answer may come after somebody else's.
    ...(isMine && isNewest && { unreadCount: 0, mentionCount: 0 }),
  });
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
  const isOther = message.deleted || (message.editedAt !== null && message.editedAt !== before?.editedAt);
  // Of a nebula's chat, it may be a reply in a thread that isn't held: nothing tells them apart.
  if (!before && isNebula(message.conversationId)) return isOther;
  // With no history loaded at all, this one old message would stand where the history begins.
  if (!hasMore || list.some((held) => !isLocal(held))) putMessage(message);
  const chat = useStore.getState().conversations[message.conversationId];
  if (chat?.lastMessage?.id === message.id) patchConversation(chat.id, { lastMessage: message });
  // It may have counted as unread, or named me. Only the server knows from where on I haven't read.
  if (chat?.unreadCount && isOther) refreshConversations();
  return isOther;
}

/** By chat: the newest "Mark unread", for as long as it holds. */
const unreadHolds = new Map<string, object>();

export const readHeld = (chatId: string): boolean => unreadHolds.has(chatId);

/**
 * While a chat is being marked unread, and a moment longer, it isn't marked read: it's still on screen. `work` says
 * whether it was marked.
 */
export async function holdUnread(chatId: string, work: () => Promise<boolean>): Promise<boolean> {
  const hold = {};
  unreadHolds.set(chatId, hold);
  const isOpen = () => useStore.getState().viewing === chatId;
  const isMarked = await work();
  let stayed = isMarked && isOpen();
  const stop = useStore.subscribe(() => {
    stayed &&= isOpen();
  });
  const release = () => {
    stop();
    if (unreadHolds.get(chatId) !== hold) return;
    unreadHolds.delete(chatId);
    // Whoever came back reads it. Beside the other nebulas, one that was marked unread stays open.
    if (isOpen() && !stayed && inForeground()) markChatRead(chatId);
  };
  if (isMarked) setTimeout(release, UNREAD_HOLD_MS);
  else release();
  return isMarked;
}

onSignOut(() => unreadHolds.clear());

/** By chat. While one "read" is on its way, those of all messages that arrive meanwhile are one more. */
const reads = new Map<string, () => Promise<boolean>>();

const postRead = (chatId: string) => async () => {
  const { ok } = await api.markRead(chatId);
  // It still counts as unread: what is on screen is marked again once that shows.
  if (!ok && useStore.getState().conversations[chatId]) setTimeout(refreshConversations, READ_RETRY_MS);
  return ok;
};

export async function markChatRead(chatId: string): Promise<void> {
  if (readHeld(chatId)) return;
  const chat = useStore.getState().conversations[chatId];
  if (chat && (chat.unreadCount > 0 || (chat.mentionCount ?? 0) > 0)) {
    patchConversation(chatId, { unreadCount: 0, mentionCount: 0 });
  }
  const read = reads.get(chatId) ?? oneAtATime(postRead(chatId));
  reads.set(chatId, read);
  await read();
}
