import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { threadsApi } from '@/core/api';
import type { Nebula, Thread } from '@/core/constellationRecords';
import { type ConstellationEvent, onLive } from '@/core/live/bus';
import { oneAtATime } from '@/core/oneAtATime';
import { onSignOut } from '@/core/session';
import { cxSay } from '@/core/stores/constellations';

const TYPING_MS = 250;

/** By forum: all of its signals as they were last listed, for whoever comes back. */
const listed = new Map<string, Thread[]>();

onSignOut(() => listed.clear());

/** `of` names what was looked for. */
type Found = { of: string; signals: Thread[] };

/** What changes the list of a forum. */
function isAbout(event: ConstellationEvent, nid: string) {
  if (event.type === 'thread:deleted') return event.nebulaId === nid;
  return (
    (event.type === 'thread:message' || event.type === 'thread:updated') && event.thread.nebulaId === nid
  );
}

/** The signals of a forum, as long as somebody looks at them. Those of one search stay until the next are there. */
export function useSignals(cid: string, { id: nid, conversationId }: Nebula, tag: string, text: string) {
  const isInFront = useIsFocused();
  const q = text.trim();
  const wanted = JSON.stringify([tag, q]);
  const isAll = !tag && !q;
  const [found, setFound] = useState<Found | undefined>(() => {
    const signals = listed.get(nid);
    return signals && { of: wanted, signals };
  });
  /** What couldn't be listed, and why. */
  const [failed, setFailed] = useState<{ of: string; message: string }>();
  const [tries, setTries] = useState(0);
  const shown = useRef(found?.of);

  // biome-ignore lint/correctness/useExhaustiveDependencies(tries): asks again
  useEffect(() => {
    if (!isInFront) return;
    let isWanted = true;
    // However many events come meanwhile, they ask once more.
    const load = oneAtATime(async (current) => {
      const result = await threadsApi.list(cid, nid, { tag, q });
      if (!isWanted || !current()) return false;
      if (result.ok) {
        const signals = result.data.threads;
        if (isAll) listed.set(nid, signals);
        setFound({ of: wanted, signals });
        shown.current = wanted;
        setFailed(undefined);
      } else {
        setFailed({ of: wanted, message: result.message });
        if (shown.current === wanted) cxSay(result.message);
      }
      return result.ok;
    });
    const timer = setTimeout(load, text === '' ? 0 : TYPING_MS);
    const stop = onLive((kind, payload) => {
      const isRead = kind === 'read:me' && payload === conversationId;
      if (kind === 'connected' || isRead || (kind === 'cx' && isAbout(payload, nid))) load();
    });
    return () => {
      isWanted = false;
      clearTimeout(timer);
      stop();
    };
  }, [isInFront, cid, nid, conversationId, tag, q, isAll, wanted, text, tries]);

  const isCurrent = found?.of === wanted;
  return {
    signals: found?.signals,
    /** Nothing was found, as far as the newest answer tells. */
    isEmpty: isCurrent && found.signals.length === 0,
    /** Why there is nothing to show for what is looked for. */
    problem: !isCurrent && failed?.of === wanted ? failed.message : null,
    tryAgain: () => {
      setFailed(undefined);
      setTries((before) => before + 1);
    },
  };
}
