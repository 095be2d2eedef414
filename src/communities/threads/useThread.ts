/*
 * One effect announces the thread to the stores, starts both loads and listens to live events; a
 * second one carries out the leaving. They meet in `gone`, which holds the words to say: a refused
 * load or a deletion sets it, and the screen is left once it is in front.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import type { Nebula } from '@/core/constellationRecords';
import { onLive } from '@/core/live/bus';
import { cxSay } from '@/core/stores/constellations';
import { reloadLatest, rememberThread } from '@/core/stores/history';
import { returnUnsent } from '@/core/stores/replies';
import { useStore } from '@/core/stores/store';
import { loadThread, useThreads } from '@/core/stores/threads';
import { nebulaPlace } from '@/navigation';
import { backOr } from '@/ui/backOr';
import { useThreadRead } from './useThreadRead';

/** Loads a trail or a signal with its messages, keeps it up to date and read, and leaves once it's gone. */
export function useThread(cid: string, { id: nid, conversationId, kind }: Nebula, tid: string) {
  const isInFront = useIsFocused();
  const opened = useThreads((s) => s[tid]);
  const isLoaded = useStore((s) => s.messages[tid]?.loaded ?? false);
  const [failed, setFailed] = useState(false);
  const [gone, setGone] = useState<string | null>(null);
  useThreadRead(cid, tid, isInFront);

  async function loadMessages() {
    setFailed(false);
    // The old failure is cleared before asking, so it doesn't stay on screen during another try.
    setFailed(!(await reloadLatest(tid)));
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies(loadMessages): once for each thread
  useEffect(() => {
    // An answer may come after the screen has closed or moved on to another thread. A late refusal
    // of the old one must not set `gone` then.
    let isOpen = true;
    async function load() {
      const result = await loadThread(cid, tid);
      if (result.ok || !isOpen) return;
      const isOver = result.error === 'not_found' || result.error === 'forbidden';
      // Other errors don't close a thread that the store already holds; with none held there is
      // nothing to show.
      if (isOver || !useThreads.getState()[tid]) setGone(result.message);
    }
    rememberThread(tid, conversationId);
    returnUnsent(tid);
    load();
    loadMessages();
    const stop = onLive((event, payload) => {
      // A deletion may have been missed while the connection was down, so each new one asks for
      // the thread again.
      if (event === 'connected') load();
      if (event === 'cx' && payload.type === 'thread:deleted' && payload.threadId === tid) {
        setGone(kind === 'forum' ? 'That signal was deleted.' : 'That trail was deleted.');
      }
    });
    return () => {
      isOpen = false;
      stop();
    };
  }, [cid, tid, conversationId, kind]);

  useEffect(() => {
    // A screen that lies above isn't taken away.
    if (gone === null || !isInFront) return;
    cxSay(gone);
    backOr(nebulaPlace(cid, nid));
  }, [gone, isInFront, cid, nid]);

  return {
    thread: opened?.thread,
    parent: opened?.parent,
    /** The messages couldn't be loaded, and none are held. */
    failed: failed && !isLoaded,
    tryAgain: loadMessages,
  };
}
