import { useEffect, useRef, useState } from 'react';
import { oneAtATime } from '@/core/oneAtATime';
import { isLocal } from '@/core/stores/messages';
import { useStore } from '@/core/stores/store';
import { readThread } from '@/core/stores/threads';
import { inForeground, onForegroundChange } from '@/platform/foreground';

/** What arrives is read once somebody sees it: not while another screen lies above, or the app isn't in front. */
export function useThreadRead(cid: string, tid: string, isInFront: boolean) {
  const newestId = useStore((s) => s.messages[tid]?.list.findLast((message) => !isLocal(message))?.id);
  const readId = useRef<string>(undefined);
  const [post] = useState(() => oneAtATime(() => readThread(cid, tid)));
  useEffect(() => {
    if (!isInFront || !newestId) return;
    async function read() {
      if (!inForeground() || readId.current === newestId) return;
      readId.current = newestId;
      if (!(await post()) && readId.current === newestId) readId.current = undefined;
    }
    read();
    return onForegroundChange(read);
  }, [isInFront, newestId, post]);
}
