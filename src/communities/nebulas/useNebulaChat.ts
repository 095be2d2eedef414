import { useEffect } from 'react';
import type { Nebula } from '@/core/constellationRecords';
import { chatOpened } from '@/core/device/push';
import { isAppActive } from '@/core/live/connection';
import { useCx } from '@/core/stores/constellations';
import { readHeld, UNREAD_HOLD_MS } from '@/core/stores/markChatRead';
import { useStore } from '@/core/stores/store';
import { useLatestMessages } from '@/core/stores/useLatestMessages';
import { showChat } from '@/core/stores/viewing';
import { onForegroundChange } from '@/platform/foreground';
import { useCoveredHere } from '@/ui/layers';
import { markNebulaRead } from './markNebulaRead';

/** Loads a nebula's messages, names it as the chat on screen, and marks it read while somebody looks at it. */
export function useNebulaChat(constellationId: string, nebula: Nebula, visible: boolean) {
  const { id, conversationId: chatId, unreadCount, mentionCount } = nebula;
  const newestId = useStore((s) => s.messages[chatId]?.list.at(-1)?.id);
  const hasUnread = unreadCount + mentionCount > 0;
  /** A direct chat may lie over it. */
  const isRead = useStore((s) => s.viewing === chatId);
  const isCovered = useCoveredHere();
  useLatestMessages(chatId);

  useEffect(() => {
    if (!visible) return;
    useCx.setState({ viewing: chatId });
    chatOpened(chatId);
    const hide = showChat(chatId);
    return () => {
      // Another nebula may already stand there.
      if (useCx.getState().viewing === chatId) useCx.setState({ viewing: null });
      hide();
    };
  }, [chatId, visible]);

  useEffect(() => {
    if (!isRead || isCovered) return;
    const read = () => markNebulaRead(constellationId, { id, conversationId: chatId });
    // What arrives while the nebula is open is read, too, though it was never counted.
    if ((hasUnread || newestId) && isAppActive()) read();
    return onForegroundChange((front) => {
      if (front) read();
    });
  }, [constellationId, id, chatId, isRead, isCovered, hasUnread, newestId]);

  // It was marked unread a moment ago, and somebody came back to it. Whoever never left wants it to stay so.
  useEffect(() => {
    if (!isRead || !readHeld(chatId)) return;
    const read = () => isAppActive() && markNebulaRead(constellationId, { id, conversationId: chatId });
    const timer = setTimeout(read, UNREAD_HOLD_MS + 500);
    return () => clearTimeout(timer);
  }, [constellationId, id, chatId, isRead]);
}
