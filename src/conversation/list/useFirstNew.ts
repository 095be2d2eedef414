import { useEffect, useState } from 'react';
import type { Conversation, Message } from '@/core/records';
import { serverNow } from '@/core/serverTime';
import { useStore } from '@/core/stores/store';
import { onForegroundChange } from '@/platform/foreground';
import { isNews } from '@/rules';

/** Clocks may differ by so much: what was written a moment before I came is new. */
const CLOCKS_MS = 5000;

/**
 * The first message that was new when I came to a chat of the day side, or back to the app. It stays the same while I'm
 * there, however much is read, or written, meanwhile. Null while it isn't held.
 */
export function useFirstNew(chatId: string, myId: string): string | null {
  const [came, setCame] = useState(serverNow);
  useEffect(
    () =>
      onForegroundChange((front) => {
        if (front) setCame(serverNow());
      }),
    [],
  );
  const [find] = useState(makeFinder);
  return useStore(({ conversations, messages }) =>
    find(conversations[chatId], messages[chatId]?.list, came, myId),
  );
}

type Unread = { count: number; newestId?: string };

/** The server says how many are unread, not which. The count is gone once they are told as read, often before they are held. */
export function makeFinder() {
  let found: string | null = null;
  let foundFor = 0;
  let unread: Unread | null = null;
  let first: Message | null = null;
  let searched: readonly Message[] | undefined;
  return (
    chat: Pick<Conversation, 'unreadCount' | 'lastMessage'> | undefined,
    list: readonly Message[] | undefined,
    came: number,
    myId: string,
  ) => {
    if (foundFor === came) return found;
    if (chat && chat.unreadCount > 0) {
      unread = { count: chat.unreadCount, newestId: chat.lastMessage?.id };
      searched = undefined;
    }
    if (unread && list && list !== searched) {
      first = firstUnread(list, unread, myId);
      searched = list;
    }
    if (first && Date.parse(first.createdAt) <= came + CLOCKS_MS) {
      found = first.id;
      foundFor = came;
      unread = null;
      first = null;
    }
    return found;
  };
}

function firstUnread(list: readonly Message[], { count, newestId }: Unread, myId: string) {
  let left = count;
  for (let at = list.findLastIndex(({ id }) => id === newestId); at >= 0; at--) {
    const message = list[at];
    if (message && isNews(message, myId) && --left === 0) return message;
  }
  return null;
}
