import { useEffect } from 'react';
import { api } from '@/core/api';
import { onLive } from '@/core/live/bus';
import { useLookup } from '@/core/useLookup';

const TYPING_MS = 300;
const TERM_MIN = 2;

/** Looks people up a moment after the last letter. What was found stays until the next answer is there. */
export function usePeopleSearch(query: string) {
  const term = query.trim().replace(/^@/, '');
  const wanted = term.length >= TERM_MIN ? term : null;
  const { answer, isLooking, lookAgain } = useLookup(wanted, api.searchUsers, TYPING_MS);
  const problem = answer && !answer.ok ? answer.message : undefined;
  const hasFailed = problem !== undefined;
  useEffect(() => {
    if (hasFailed) return onLive((kind) => kind === 'connected' && lookAgain());
  }, [hasFailed, lookAgain]);

  return {
    people: answer?.ok ? answer.data : undefined,
    /** Why nobody could be looked up. */
    problem,
    searching: isLooking,
    tryAgain: lookAgain,
  };
}
