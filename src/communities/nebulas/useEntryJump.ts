import { useEffect, useRef } from 'react';
import type { Nebula } from '@/core/constellationRecords';
import { useStore } from '@/core/stores/store';
import { takeJump } from '../jump';

/** The list is laid out by then. */
const DELAY_MS = 150;

/** Shows the message that a search or the inbox led to, once the nebula's messages are there. */
export function useEntryJump(
  { id, conversationId }: Pick<Nebula, 'id' | 'conversationId'>,
  visible: boolean,
  jumpTo: (messageId: string) => void,
) {
  const isLoaded = useStore((s) => s.messages[conversationId]?.loaded ?? false);
  useEffect(() => {
    if (!visible) return;
    return () => {
      // Whoever leaves before it's there isn't led to it the next time.
      if (!useStore.getState().messages[conversationId]?.loaded) takeJump(id);
    };
  }, [id, conversationId, visible]);
  const jump = useRef(jumpTo);
  useEffect(() => {
    jump.current = jumpTo;
  });
  useEffect(() => {
    const wanted = visible && isLoaded && takeJump(id);
    // It was taken: whatever happens to this effect meanwhile, nobody else will show it.
    if (wanted) setTimeout(() => jump.current(wanted), DELAY_MS);
  }, [id, visible, isLoaded]);
}
