import { useEffect, useEffectEvent, useState } from 'react';

type Found<T> = { of: string; tries: number; answer: T };

/**
 * Looks something up while somebody types: once they pause, and what comes for an earlier text is dropped. Null is
 * nothing to look up. The last `answer` stays until the next one is there, which `isLooking` tells.
 *
 *     const { answer, isLooking } = useLookup(code, cx.linkPreview, 250);
 */
export function useLookup<T>(text: string | null, look: (text: string) => Promise<T>, pauseMs: number) {
  const [found, setFound] = useState<Found<T>>();
  const [tries, setTries] = useState(1);
  const ask = useEffectEvent(look);
  useEffect(() => {
    if (text === null) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const answer = await ask(text);
      if (isCurrent) setFound({ of: text, tries, answer });
    }, pauseMs);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [text, tries, pauseMs]);
  return {
    answer: text === null ? undefined : found?.answer,
    isLooking: text !== null && (found?.of !== text || found.tries !== tries),
    lookAgain: () => setTries((tries) => tries + 1),
  };
}
