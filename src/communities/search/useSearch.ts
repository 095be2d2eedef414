import { useEffect, useRef, useState } from 'react';
import { community } from '@/core/api';
import type { SearchFilter } from '@/core/api/community';
import type { SearchHit } from '@/core/constellationRecords';

const TYPING_MS = 300;

type Found = { hits: SearchHit[]; hasMore: boolean };

/** Finds messages of a constellation while somebody types. Without a filter there is nothing to search. */
export function useSearch(cid: string, filter: SearchFilter | null) {
  const [found, setFound] = useState<Found | null>(null);
  const [isLoading, setLoading] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  const [tries, setTries] = useState(0);
  /** Rises with every other search: answers for older ones change nothing. */
  const newest = useRef(0);
  const paging = useRef(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each search, and each time that it's tried again
  useEffect(() => {
    const mine = ++newest.current;
    paging.current = false;
    setLoading(filter !== null);
    if (!filter) {
      setFound(null);
      setProblem(null);
      return;
    }
    const timer = setTimeout(async () => {
      const result = await community.search(cid, filter);
      if (mine !== newest.current) return;
      setLoading(false);
      setProblem(result.ok ? null : result.message);
      if (result.ok) setFound({ hits: result.data.results, hasMore: result.data.hasMore });
    }, TYPING_MS);
    return () => {
      clearTimeout(timer);
      newest.current++;
    };
  }, [cid, JSON.stringify(filter), tries]);

  async function more() {
    const last = found?.hits.at(-1);
    if (!filter || !last || !found?.hasMore || isLoading || paging.current) return;
    const mine = newest.current;
    paging.current = true;
    const result = await community.search(cid, filter, last.message.id);
    if (mine !== newest.current) return;
    paging.current = false;
    if (!result.ok) return;
    const { results, hasMore } = result.data;
    const known = new Set(found.hits.map(({ message }) => message.id));
    setFound({ hits: [...found.hits, ...results.filter(({ message }) => !known.has(message.id))], hasMore });
  }

  function tryAgain() {
    setProblem(null);
    setTries(tries + 1);
  }

  return { found, isLoading, problem, more, tryAgain };
}
