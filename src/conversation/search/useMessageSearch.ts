import { api } from '@/core/api';
import { sameSession } from '@/core/late';
import type { Message } from '@/core/records';
import { rememberPeople } from '@/core/stores/people';
import { usePagedSearch } from '@/core/usePagedSearch';

const TYPING_MS = 300;
const LETTERS_MIN = 2;

/** Searches one chat's messages while somebody types. */
export function useMessageSearch(chatId: string, text: string) {
  const query = text.trim();
  const isWanted = query.length >= LETTERS_MIN;
  return usePagedSearch({
    wanted: isWanted ? query : null,
    pauseMs: TYPING_MS,
    ask: async (hits: Message[]) => {
      const current = sameSession();
      const result = await api.searchMessages(query, chatId, hits.at(-1)?.id);
      if (result.ok && current()) rememberPeople(result.data.people);
      return result;
    },
    idOf: ({ id }) => id,
  });
}
