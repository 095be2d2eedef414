import { useEffect } from 'react';
import type { Nebula } from '@/core/constellationRecords';
import { seesChat } from '@/core/sight';
import { useCx } from '@/core/stores/constellations';
import { readHeld, UNREAD_HOLD_MS } from '@/core/stores/markChatRead';
import { useStore } from '@/core/stores/store';
import { useLatestMessages } from '@/core/stores/useLatestMessages';
import { useChatOnScreen } from '@/ui/useReading';
import { markNebulaRead } from './markNebulaRead';

/**
 * Loads a nebula's messages, names it as the chat on screen, and marks it read while somebody looks at it. `hidden` says
 * that something of its own screen lies over it.
 */
export function useNebulaChat(constellationId: string, nebula: Nebula, visible: boolean, hidden = false) {
  const { id, conversationId: chatId, unreadCount, mentionCount } = nebula;
  const newestId = useStore((s) => s.messages[chatId]?.list.at(-1)?.id);
  const hasUnread = unreadCount + mentionCount > 0;
  /** A direct chat may lie over it. */
  const isShown = useStore((s) => s.viewing === chatId);
  useLatestMessages(chatId);

  useEffect(() => {
    if (!visible) return;
    useCx.setState({ viewing: chatId });
    return () => {
      // Another nebula may already stand there.
      if (useCx.getState().viewing === chatId) useCx.setState({ viewing: null });
    };
  }, [chatId, visible]);

  const isSeen = useChatOnScreen(chatId, visible, hidden);
  useEffect(() => {
    // What arrives while the nebula is open is read, too, though it was never counted.
    if (isSeen && (hasUnread || newestId)) markNebulaRead(constellationId, { id, conversationId: chatId });
  }, [constellationId, id, chatId, isSeen, hasUnread, newestId]);

  // It was marked unread a moment ago, and somebody came back to it. Whoever never left wants it to stay so.
  useEffect(() => {
    if (!isShown || !readHeld(chatId)) return;
    const read = () => seesChat(chatId) && markNebulaRead(constellationId, { id, conversationId: chatId });
    const timer = setTimeout(read, UNREAD_HOLD_MS + 500);
    return () => clearTimeout(timer);
  }, [constellationId, id, chatId, isShown]);
}
