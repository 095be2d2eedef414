import { useEffect, useState } from 'react';
import { api } from '@/core/api';
import type { Message } from '@/core/records';
import { rememberPeople } from '@/core/stores/people';

const WAIT_MS = 300;
const LETTERS_MIN = 2;

type Found = {
  status: 'idle' | 'searching' | 'done' | 'error';
  hits: Message[];
  hasMore: boolean;
  /** What the hits belong to. */
  query: string;
  problem?: string;
};

const NOTHING: Found = { status: 'idle', hits: [], hasMore: false, query: '' };

/** Searches one chat's messages while somebody types. The last hits stay until there are new ones. */
export function useMessageSearch(chatId: string, text: string) {
  const query = text.trim();
  const isWanted = query.length >= LETTERS_MIN;
  const [found, setFound] = useState(NOTHING);
  const [tries, setTries] = useState(0);
  const [loadingAfter, setLoadingAfter] = useState<Message[]>();

  // biome-ignore lint/correctness/useExhaustiveDependencies(tries): another try asks again
  useEffect(() => {
    if (!isWanted) return setFound(NOTHING);
    let isCurrent = true;
    const timer = setTimeout(async () => {
      setFound((before) => ({ ...before, status: 'searching' }));
      const result = await api.searchMessages(query, chatId);
      if (!isCurrent) return;
      if (!result.ok) {
        const problem = result.message || "Couldn't search right now.";
        return setFound((before) => ({ ...before, status: 'error', problem }));
      }
      const { results, hasMore, people } = result.data;
      rememberPeople(people);
      setFound({ status: 'done', hits: results, hasMore, query });
    }, WAIT_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [chatId, query, isWanted, tries]);

  const shown = isWanted ? found : NOTHING;
  const { hits, status, hasMore } = shown;
  // While another search waits or runs, its hits are about to take the place of these.
  const mayShowMore = hasMore && status === 'done' && shown.query === query;
  const isLoadingMore = loadingAfter === hits;

  async function showMore() {
    const last = hits.at(-1);
    if (!last || !mayShowMore || isLoadingMore) return;
    setLoadingAfter(hits);
    const result = await api.searchMessages(query, chatId, last.id);
    setLoadingAfter((list) => (list === hits ? undefined : list));
    if (!result.ok) return;
    const { results, hasMore, people } = result.data;
    rememberPeople(people);
    const isNew = ({ id }: Message) => !hits.some((hit) => hit.id === id);
    setFound((now) =>
      now.hits === hits ? { ...now, hits: [...hits, ...results.filter(isNew)], hasMore } : now,
    );
  }

  return {
    ...shown,
    /** The hits are still those of an earlier search. */
    isBehind: isWanted && status !== 'error' && shown.query !== query,
    showMore: mayShowMore ? showMore : undefined,
    isLoadingMore,
    tryAgain: () => setTries(tries + 1),
  };
}
