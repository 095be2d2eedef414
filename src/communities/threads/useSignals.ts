import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { threadsApi } from '@/core/api';
import type { Nebula } from '@/core/constellationRecords';
import { type ConstellationEvent, onLive } from '@/core/live/bus';
import { oneAtATime } from '@/core/oneAtATime';
import { askAgain, useServer } from '@/core/serverData';
import { cxSay } from '@/core/stores/constellations';
import { useSteady } from '@/core/useSteady';

const TYPING_MS = 250;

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
  const q = useSteady(text.trim(), text === '' ? 0 : TYPING_MS);
  const { data, problem, reload, isBehind } = useServer(
    ['signals', nid, tag, q],
    isInFront ? () => threadsApi.list(cid, nid, { tag, q }) : undefined,
    { search: true },
  );
  useEffect(() => {
    if (!isInFront) return;
    // However many events come meanwhile, they ask once more.
    const load = oneAtATime(() => askAgain(['signals', nid]).then(() => true));
    return onLive((kind, payload) => {
      const isRead = kind === 'read:me' && payload === conversationId;
      if (isRead || (kind === 'cx' && isAbout(payload, nid))) load();
    });
  }, [isInFront, nid, conversationId]);

  const refusal = data && problem?.message;
  useEffect(() => {
    if (refusal) cxSay(refusal);
  }, [refusal]);
  return {
    signals: data?.threads,
    /** Nothing was found, as far as the newest answer tells. */
    isEmpty: data?.threads.length === 0 && !isBehind,
    /** Why there is nothing to show for what is looked for. */
    problem: !data && problem ? problem.message : null,
    tryAgain: reload,
  };
}
