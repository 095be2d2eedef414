/*
 * Sets up the paged search for one chat and remembers the people who come with the hits.
 */
import { api } from '@/core/api';
import { sameSession } from '@/core/late';
import type { Message } from '@/core/records';
import { rememberPeople } from '@/core/stores/people';
import { usePagedSearch } from '@/core/usePagedSearch';

const TYPING_MS = 300;
const LETTERS_MIN = 2;

/** Searches one chat's messages while somebody types. */
export function useMessageSearch(chatId: string, text: string) {
  const wanted = text.trim();
  return usePagedSearch({
    about: `messages of ${chatId}`,
    wanted: wanted.length >= LETTERS_MIN ? wanted : null,
    pauseMs: TYPING_MS,
    ask: async (query, hits: Message[]) => {
      // Taken before the request, so that people are remembered only if the session is still the
      // same when the answer arrives.
      const current = sameSession();
      const result = await api.searchMessages(query, chatId, hits.at(-1)?.id);
      if (result.ok && current()) rememberPeople(result.data.people);
      return result;
    },
    idOf: ({ id }) => id,
  });
}
