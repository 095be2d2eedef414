import { useEffect, useRef, useState } from 'react';
import { oneAtATime } from '@/core/oneAtATime';
import { isLocal } from '@/core/stores/messages';
import { useStore } from '@/core/stores/store';
import { readThread } from '@/core/stores/threads';
import { useChatOnScreen } from '@/ui/useReading';

/** Names a thread as the chat on screen, and marks it read while somebody looks at it. */
export function useThreadRead(cid: string, tid: string, isOpen: boolean) {
  const isSeen = useChatOnScreen(tid, isOpen);
  const newestId = useStore((s) => s.messages[tid]?.list.findLast((message) => !isLocal(message))?.id);
  const isConnected = useStore((s) => s.connected);
  const readId = useRef<string>(undefined);
  const [post] = useState(() => oneAtATime(() => readThread(cid, tid)));
  // biome-ignore lint/correctness/useExhaustiveDependencies: what failed is tried again with the next connection
  useEffect(() => {
    if (!isSeen || !newestId) return;
    async function read() {
      if (readId.current === newestId) return;
      readId.current = newestId;
      if (!(await post()) && readId.current === newestId) readId.current = undefined;
    }
    read();
  }, [isSeen, newestId, post, isConnected]);
}
