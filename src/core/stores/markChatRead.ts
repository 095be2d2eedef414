import { isClosed } from '@/rules';
import { api } from '../api';
import { onLive } from '../live/bus';
import { oneAtATime } from '../oneAtATime';
import { onSignOut, useSession } from '../session';
import { seesChat } from '../sight';
import { change } from '../unsaved';
import { chatAt, patchConversation } from './chats';
import { reloadLatest } from './history';
import { chatMessages } from './messages';
import { refreshConversations } from './refresh';
import { useStore } from './store';

export const UNREAD_HOLD_MS = 4000;
const READ_RETRY_MS = 4000;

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
    if (!stayed && seesChat(chatId)) markChatRead(chatId);
  };
  if (isMarked) setTimeout(release, UNREAD_HOLD_MS);
  else release();
  return isMarked;
}

/** Whoever asks for a chat to be read no longer wants it unread. */
export const endHold = (chatId: string): boolean => unreadHolds.delete(chatId);

onSignOut(() => unreadHolds.clear());

/** By chat. While one "read" is on its way, those of all messages that arrive meanwhile are one more. */
const reads = new Map<string, () => Promise<boolean>>();

/** Of the others: what I write there meanwhile changes nothing. */
function newestIn(chatId: string): string | undefined {
  const myId = useSession.getState().user?.id;
  return chatMessages(chatId).list.findLast(({ senderId }) => senderId !== myId)?.id;
}

/** By chat: the newest message that was read without a connection, as in a tunnel. */
const readUnheard = new Map<string, string>();

onSignOut(() => readUnheard.clear());

onLive(async (kind) => {
  if (kind !== 'connected') return;
  const read = [...readUnheard];
  readUnheard.clear();
  for (const [chatId, newest] of read) {
    // What came meanwhile hasn't been seen.
    if ((await reloadLatest(chatId)) && newestIn(chatId) === newest) markChatRead(chatId);
  }
});

/** Somebody has written since the chat was closed. Once that is read, what came before it was closed is, too. */
function reopen(chatId: string): void {
  const chat = useStore.getState().conversations[chatId];
  if (chat?.closedAt && !isClosed(chat))
    change(chatAt(chatId), { closedAt: null }, () => api.closeChat(chatId, false));
}

const postRead = (chatId: string) => async (current: () => boolean) => {
  const newest = newestIn(chatId);
  const result = await api.markRead(chatId);
  readUnheard.delete(chatId);
  if (result.ok && current()) reopen(chatId);
  if (result.ok || !current()) return result.ok;
  const isLater = result.error === 'unreachable' && newest !== undefined;
  if (isLater) readUnheard.set(chatId, newest);
  // It still counts as unread: what is on screen is marked again once that shows.
  if (useStore.getState().conversations[chatId]) setTimeout(refreshConversations, READ_RETRY_MS);
  return isLater;
};

export async function markChatRead(chatId: string): Promise<boolean> {
  if (readHeld(chatId)) return true;
  const chat = useStore.getState().conversations[chatId];
  if (chat && (chat.unreadCount > 0 || (chat.mentionCount ?? 0) > 0)) {
    patchConversation(chatId, { unreadCount: 0, mentionCount: 0 });
  }
  const read = reads.get(chatId) ?? oneAtATime(postRead(chatId));
  reads.set(chatId, read);
  return read();
}
