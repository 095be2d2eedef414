import { useEffect } from 'react';
import { chatOpened } from '@/core/device/push';
import { isAppActive } from '@/core/live/connection';
import { coverChat, seesChat } from '@/core/sight';
import { markChatRead } from '@/core/stores/markChatRead';
import { useStore } from '@/core/stores/store';
import { showChat } from '@/core/stores/viewing';
import { onForegroundChange } from '@/platform/foreground';
import { useNight } from './flight/flight';
import { useCoveredHere } from './layers';

/**
 * Names the chat as the one on screen, and marks it read while somebody looks at it. `hidden` says that something of its
 * own screen lies over it.
 */
export function useReading(id: string, focused: boolean, hidden = false) {
  const unread = useStore(({ conversations }) => {
    const chat = conversations[id];
    return chat ? chat.unreadCount + (chat.mentionCount ?? 0) : 0;
  });

  useEffect(() => {
    if (!focused) return;
    chatOpened(id);
    return showChat(id);
  }, [id, focused]);

  // Whoever is on the night side doesn't see a chat that they left open by day.
  const isAtNight = useNight((s) => s.phase !== 'home') && !focused;
  const isCovered = useCoveredHere() || hidden;
  const isAway = isCovered || isAtNight;
  useEffect(() => (focused && isCovered ? coverChat() : undefined), [focused, isCovered]);
  useEffect(() => {
    if (unread > 0 && !isAway && isAppActive()) markChatRead(id);
  }, [id, unread, isAway]);

  useEffect(
    () =>
      onForegroundChange((front) => {
        if (front && seesChat() && unread > 0 && useStore.getState().viewing === id) markChatRead(id);
      }),
    [id, unread],
  );
}
