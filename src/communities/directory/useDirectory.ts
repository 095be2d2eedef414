/*
 * Searches the directory page by page for the wanted text, kind and tag, and returns what was
 * found with a single `problem`.
 */
import { useEffect } from 'react';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { DISCOVER } from '@/core/stores/arriving';
import { cxSay } from '@/core/stores/constellations';
import { usePagedSearch } from '@/core/usePagedSearch';
import type { ConstellationType } from '@/rules/constellations';
import { search } from '../joining/listed';

/**
 * Typed text waits this long before it is asked for; with no text there is no pause, so clearing
 * the field asks at once.
 */
const TYPING_MS = 250;

type Wanted = { text: string; type: ConstellationType | null; tag: string | null };

/** What the directory lists. */
export function useDirectory(wanted: Wanted) {
  const found = usePagedSearch({
    about: DISCOVER[0],
    wanted,
    pauseMs: wanted.text === '' ? 0 : TYPING_MS,
    // The count of entries already held tells the search where to go on: 0 for the first page.
    ask: ({ text, type, tag }, before: DirectoryEntry[]) => search(text, type, tag, before.length),
    idOf: ({ id }) => id,
  });
  // A failure of the search itself goes before a failure to load more.
  const problem = found.problem ?? found.problemOfMore;
  const isListing = found.results !== undefined && found.results.length > 0;
  // Said aloud only over a list that has entries; without any, the problem is just returned for
  // the caller to show.
  useEffect(() => {
    if (problem !== undefined && isListing) cxSay(problem);
  }, [problem, isListing]);
  return { ...found, problem };
}
