import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { useStore } from '@/core/stores/store';
import { dismissOverlays } from '@/ui/overlays';

/**
 * For the screens of a chat: whoever is removed from it loses what is open over them, which would still offer to send
 * something there, or ask whether to leave.
 */
export function useEndOfSheets(chatId: string) {
  const isInFront = useIsFocused();
  const isThere = useStore((s) => chatId in s.conversations);
  useEffect(() => {
    if (!isInFront || !isThere) return;
    return () => {
      if (!useStore.getState().conversations[chatId]) dismissOverlays();
    };
  }, [chatId, isInFront, isThere]);
}
