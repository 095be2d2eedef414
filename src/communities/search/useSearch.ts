import { community } from '@/core/api';
import type { SearchFilter } from '@/core/api/community';
import type { SearchHit } from '@/core/constellationRecords';
import { usePagedSearch } from '@/core/usePagedSearch';

const TYPING_MS = 300;

/** Finds messages of a constellation while somebody types. Without a filter there is nothing to search. */
export const useSearch = (cid: string, filter: SearchFilter | null) =>
  usePagedSearch({
    about: `messages of ${cid}`,
    wanted: filter,
    pauseMs: TYPING_MS,
    ask: (filter, hits: SearchHit[]) => community.search(cid, filter, hits.at(-1)?.message.id),
    idOf: ({ message }) => message.id,
  });
