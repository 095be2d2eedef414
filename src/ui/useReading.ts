import { use, useEffect } from 'react';
import { chatOpened } from '@/core/device/push';
import type { Conversation } from '@/core/records';
import { hideChat, useSeesChat } from '@/core/sight';
import { markChatRead } from '@/core/stores/markChatRead';
import { useStore } from '@/core/stores/store';
import { showChat } from '@/core/stores/viewing';
import { isClosed } from '@/rules';
import { PlaceContext, useCoveredHere } from './layers';

/**
 * Names a chat as the one on screen, and says whether somebody has its newest message before their eyes. `hidden` says
 * that something of its own screen lies over it.
 */
export function useChatOnScreen(id: string, isOpen: boolean, hidden = false): boolean {
  // Beneath a small chat, a window that turns wide shows a nebula.
  const height = use(PlaceContext);
  useEffect(() => {
    if (!isOpen) return;
    chatOpened(id);
    return showChat(id, height);
  }, [id, isOpen, height]);

  const isCovered = useCoveredHere() || hidden;
  useEffect(() => (isOpen && isCovered ? hideChat('covered', id) : undefined), [id, isOpen, isCovered]);
  const isSeen = useSeesChat(id);
  return isSeen && isOpen && !isCovered;
}

/** The same for a direct chat or a group, which is read then. */
export function useReading(id: string, isOpen: boolean, hidden = false) {
  const isSeen = useChatOnScreen(id, isOpen, hidden);
  const hasNews = useStore(({ conversations }) => mayBeUnread(conversations[id]));
  useEffect(() => {
    if (isSeen && hasNews) markChatRead(id);
  }, [id, isSeen, hasNews]);
}

/** A chat that was closed counts nothing, though nobody may have read what came before. */
const mayBeUnread = (chat?: Conversation) =>
  !!chat && (chat.unreadCount > 0 || (chat.mentionCount ?? 0) > 0 || isClosed(chat));
