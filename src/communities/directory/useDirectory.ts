import { useEffect, useRef, useState } from 'react';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { onLive } from '@/core/live/bus';
import { cxSay } from '@/core/stores/constellations';
import type { ConstellationType } from '@/rules/constellations';
import { search } from '../joining/listed';

const TYPING_MS = 250;

type Wanted = { text: string; type: ConstellationType | null; tag: string | null };
/** `of` names the search. */
type Found = { of: string; loaded: DirectoryEntry[]; hasMore: boolean };

/** What the directory lists. The results of one search stay until those of the next are there. */
export function useDirectory({ text, type, tag }: Wanted) {
  const [found, setFound] = useState<Found>();
  const [isLoading, setLoading] = useState(true);
  const [problem, setProblem] = useState<string | null>(null);
  const newest = useRef(0);
  const wanted = JSON.stringify([text, type, tag]);

  /** The first page, or the one after those that are `before` it. */
  async function load(before?: Found) {
    const mine = ++newest.current;
    setLoading(true);
    setProblem(null);
    const result = await search(text, type, tag, before?.loaded.length);
    if (mine !== newest.current) return;
    setLoading(false);
    if (result.ok) {
      const { results, hasMore } = result.data;
      setFound({ of: wanted, loaded: [...(before?.loaded ?? []), ...results], hasMore });
    } else {
      setProblem(result.message);
      if (found?.loaded.length) cxSay(result.message);
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each search
  useEffect(() => {
    setLoading(true);
    const timer = setTimeout(load, text === '' ? 0 : TYPING_MS);
    return () => {
      clearTimeout(timer);
      newest.current++;
    };
  }, [wanted]);

  // biome-ignore lint/correctness/useExhaustiveDependencies(load): it's the search that failed
  useEffect(() => {
    if (problem === null || found?.of === wanted) return;
    return onLive((kind) => {
      if (kind === 'connected') load();
    });
  }, [problem, found, wanted]);

  const isOver = !found?.hasMore || found.of !== wanted;
  return {
    /** Between two pages the order may have changed, and bring some again. */
    results: found && [...new Map(found.loaded.map((entry) => [entry.id, entry])).values()],
    hasMore: found?.hasMore ?? false,
    isLoadingMore: isLoading && !isOver,
    problem,
    tryAgain: () => load(found?.of === wanted ? found : undefined),
    more: () => {
      if (!isOver && !isLoading) load(found);
    },
  };
}
