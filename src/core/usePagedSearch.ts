import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ApiResult } from './http';
import { onLive } from './live/bus';

type Page<T> = { results: T[]; hasMore: boolean };
/** `of` names the search. */
type Found<T> = Page<T> & { of: string };

type Search<T> = {
  /** Names what is searched for; null is nothing. */
  wanted: string | null;
  pauseMs: number;
  /** Asks for the page after those results, or for the first one. */
  ask: (before: T[]) => Promise<ApiResult<Page<T>>>;
  idOf: (result: T) => string;
};

/**
 * Searches while somebody types, once they pause, for what comes in pages. What comes for an earlier search is dropped,
 * and its results stay until the next ones are there.
 */
export function usePagedSearch<T>({ wanted, pauseMs, ask, idOf }: Search<T>) {
  const [found, setFound] = useState<Found<T>>();
  /** The page that is on its way, or the reason why it didn't come. */
  const [awaited, setAwaited] = useState<{ isFirst: boolean; problem?: string }>();
  /** What was asked for last, after which results. Only its answer counts. */
  const newest = useRef<{ before?: Found<T> }>(undefined);

  async function load(before?: Found<T>) {
    if (wanted === null || (before && newest.current?.before === before)) return;
    const mine = { before };
    newest.current = mine;
    const isFirst = !before;
    setAwaited({ isFirst });
    const held = before?.results ?? [];
    const result = await ask(held);
    if (mine !== newest.current) return;
    // A page that came isn't asked for again by a list that still shows what was there before it.
    if (!result.ok) newest.current = undefined;
    setAwaited(result.ok ? undefined : { isFirst, problem: result.message });
    if (result.ok) setFound({ ...result.data, of: wanted, results: [...held, ...result.data.results] });
  }

  const begin = useEffectEvent(() => load());
  useEffect(() => {
    if (wanted === null) setFound(undefined);
    setAwaited((page) => (wanted !== null && page?.isFirst ? page : undefined));
    const timer = setTimeout(begin, pauseMs);
    return () => {
      clearTimeout(timer);
      newest.current = undefined;
    };
  }, [wanted, pauseMs]);

  const shown = wanted === null ? undefined : found;
  const isBehind = wanted !== null && found?.of !== wanted;
  const { problem } = awaited ?? {};
  const isLoading = awaited !== undefined && problem === undefined;
  const hasFailed = isBehind && problem !== undefined;
  useEffect(() => {
    if (hasFailed) return onLive((kind) => kind === 'connected' && begin());
  }, [hasFailed]);

  return {
    /** Between two pages the order may have changed, and bring some again. */
    results: shown && [...new Map(shown.results.map((result) => [idOf(result), result])).values()],
    hasMore: shown?.hasMore ?? false,
    /** The search that the results belong to. */
    of: shown?.of,
    /** They still aren't those of what is wanted. */
    isBehind,
    isSearching: isBehind && isLoading,
    isLoadingMore: !isBehind && isLoading,
    /** Why there are no results of what is wanted, */
    problem: isBehind ? problem : undefined,
    /** or no more of them. */
    problemOfMore: isBehind ? undefined : problem,
    more: shown?.hasMore && !isBehind ? () => void load(shown) : undefined,
    tryAgain: () => void load(isBehind ? undefined : shown),
  };
}
