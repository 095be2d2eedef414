import { useEffect, useState } from 'react';
import { api } from '@/core/api';
import type { ApiResult } from '@/core/http';
import { onLive } from '@/core/live/bus';
import type { UserSearchHit } from '@/core/records';

const TYPING_MS = 300;
const TERM_MIN = 2;

type Found = { term: string; tries: number; result: ApiResult<UserSearchHit[]> };

/** Looks people up a moment after the last letter. What was found stays until the next answer is there. */
export function usePeopleSearch(query: string) {
  const term = query.trim().replace(/^@/, '');
  const applies = term.length >= TERM_MIN;
  const [tries, setTries] = useState(1);
  const [found, setFound] = useState<Found>();

  useEffect(() => {
    if (!applies) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const result = await api.searchUsers(term);
      if (isCurrent) setFound({ term, tries, result });
    }, TYPING_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [term, applies, tries]);

  const result = applies ? found?.result : undefined;
  const hasFailed = !!result && !result.ok;
  useEffect(() => {
    if (hasFailed) return onLive((kind) => kind === 'connected' && setTries((tries) => tries + 1));
  }, [hasFailed]);

  return {
    people: result?.ok ? result.data : undefined,
    /** Why nobody could be looked up. */
    problem: hasFailed ? result.message : undefined,
    searching: applies && (found?.term !== term || found.tries !== tries),
    tryAgain: () => setTries(tries + 1),
  };
}
