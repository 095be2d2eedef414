import { api } from '@/core/api';
import type { ApiResult } from '@/core/http';
import type { GifItem } from '@/core/records';
import { searchAhead, useServerPages } from '@/core/serverData';
import { isGifId } from '@/rules';

type Found = { search: string; gifs: GifItem[]; next: number | null; hasMore: boolean };

const keyOf = (search: string) => ['gifs', search];

const ask =
  (search: string) =>
  async (offset?: number): Promise<ApiResult<Found>> => {
    const result = await api.gifs(search, offset);
    if (!result.ok) return result;
    return { ok: true, data: { ...result.data, search, hasMore: result.data.next !== null } };
  };

/** Asks for what is popular now, which the sheet opens with. */
export const loadPopularGifs = () => searchAhead(keyOf(''), ask(''));

/** What was found for a search. Until there is an answer, it's still that of the one before. */
export function useFoundGifs(search: string) {
  const { pages, ...asking } = useServerPages(keyOf(search), ask(search), ({ next }) => next ?? undefined, {
    search: true,
  });
  // Between two pages the order may have changed, and bring some again.
  const byId = new Map(pages?.flatMap(({ gifs }) => gifs.map((gif) => [gif.id, gif])));
  const gifs = [...byId.values()].filter(({ id }) => isGifId(id));
  return { found: pages?.[0] && { search: pages[0].search, gifs }, ...asking };
}
