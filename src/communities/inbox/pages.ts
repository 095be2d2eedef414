import type { InboxItem } from '@/core/constellationRecords';

/** What is held of a tab, newest first. */
export type Pages = { items: InboxItem[]; more: boolean };

/**
 * The first page as it is now, and beneath it what was loaded further down, for whoever reads there. When more came
 * than the page holds, there would be a hole: then it stands alone.
 */
export function withFirstPage(held: Pages, first: Pages): Pages {
  const end = first.items.at(-1)?.createdAt;
  const newest = held.items[0]?.createdAt;
  if (!first.more || end === undefined || newest === undefined || newest < end) return first;
  const further = held.items.filter(({ createdAt }) => createdAt < end);
  return further.length > 0 ? { items: [...first.items, ...further], more: held.more } : first;
}

/** The page that was asked for from the last item on. It's dropped when another one is the last by now. */
export function withNextPage(held: Pages, from: InboxItem, next: Pages): Pages {
  if (held.items.at(-1)?.key !== from.key) return held;
  const known = new Set(held.items.map(({ key }) => key));
  return { items: [...held.items, ...next.items.filter(({ key }) => !known.has(key))], more: next.more };
}
