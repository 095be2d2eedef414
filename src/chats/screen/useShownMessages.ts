import { useState } from 'react';
import type { Message } from '@/core/records';
import { chatMessages, useStore } from '@/core/stores/chats';
import { loadOlder } from '@/core/stores/history';

/** So many are drawn at first: a chat opens equally fast however much of its history is held. */
const PART = 200;

const NONE: Message[] = [];

/** The newest messages of a chat, and more of them as the reader goes back. */
export function useShownMessages(chatId: string) {
  const held = useStore((s) => s.messages[chatId]?.list) ?? NONE;
  const serverHasMore = useStore((s) => s.messages[chatId]?.hasMore ?? true);
  /** How many of the oldest are left out. */
  const [left, setLeft] = useState(() => chatMessages(chatId).list.length - PART);
  const start = Math.max(0, Math.min(left, held.length - PART));
  return {
    messages: start > 0 ? held.slice(start) : held,
    hasMore: start > 0 || serverHasMore,
    showOlder: () => (start > 0 ? setLeft(start - PART) : loadOlder(chatId)),
    showAll: () => setLeft(0),
  };
}
