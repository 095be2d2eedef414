import { useFocusEffect } from 'expo-router';
import { useCallback, useRef } from 'react';
import { askAgain } from '@/core/serverData';

/** Asks again for what a screen shows whenever one comes back to it: another may have changed that. */
export function useAskOnReturn(about: string, cid: string) {
  const isOpen = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (isOpen.current) askAgain([about, cid]);
      isOpen.current = true;
    }, [about, cid]),
  );
}
