import { useState } from 'react';
import type { ApiResult } from './http';
import { useServerPages } from './serverData';
import { useSteady } from './useSteady';

type Page<T> = { results: T[]; hasMore: boolean };

type Search<T, Wanted> = {
  /** What is searched. */
  about: string;
  /** What for; null is nothing. */
  wanted: Wanted | null;
  pauseMs: number;
  /** Asks for the page after those results, or for the first one. */
  ask: (wanted: Wanted, before: T[]) => Promise<ApiResult<Page<T>>>;
  idOf: (result: T) => string;
  /** It's shown at once to whoever comes back. */
  stays?: boolean;
};

const resultsIn = <T>(pages: Page<T>[]) => pages.flatMap(({ results }) => results);

/** Searches while somebody types, once they pause. What was found stays until the next results are there. */
export function usePagedSearch<T, Wanted>({ about, wanted, pauseMs, ask, idOf, stays }: Search<T, Wanted>) {
  const typed = wanted === null ? null : JSON.stringify(wanted);
  const paused = useSteady(typed, pauseMs);
  const asked = typed && paused;

  const { pages, problem, reload, more, loadingMore } = useServerPages(
    [about, asked],
    asked === null
      ? undefined
      : async (before: T[] = []): Promise<ApiResult<Page<T> & { of: string }>> => {
          const result = await ask(JSON.parse(asked), before);
          return result.ok ? { ok: true, data: { ...result.data, of: asked } } : result;
        },
    (_, all) => resultsIn(all),
    { stays },
  );
  const [last, setLast] = useState(pages);
  const found = typed === null ? undefined : (pages ?? last);
  if (found !== last) setLast(found);

  const of = found?.[0]?.of;
  const isBehind = typed !== null && of !== typed;
  const hasMore = found?.at(-1)?.hasMore ?? false;
  const refusal = asked === typed && !loadingMore ? problem?.message : undefined;
  return {
    /** Between two pages the order may have changed, and bring some again. */
    results: found && [...new Map(resultsIn(found).map((result) => [idOf(result), result])).values()],
    hasMore,
    /** The search that the results belong to. */
    of: of ? (JSON.parse(of) as Wanted) : undefined,
    /** They still aren't those of what is wanted. */
    isBehind,
    isSearching: isBehind && refusal === undefined,
    isLoadingMore: loadingMore,
    /** Why there are no results of what is wanted, */
    problem: isBehind ? refusal : undefined,
    /** or no more of them. */
    problemOfMore: isBehind ? undefined : refusal,
    more: hasMore && !isBehind ? () => void more() : undefined,
    tryAgain: () => void (isBehind ? reload() : more()),
  };
}
