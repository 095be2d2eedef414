import type { SearchHit } from '@/core/constellationRecords';
import { plural } from '@/rules';
import { lastWeekday } from '@/rules/messageSearch';

export type SearchRow = { key: string; name: string; count: number } | { key: string; hit: SearchHit };

/** The hits by nebula, in the order in which each nebula comes up first. */
export function rowsOf(hits: readonly SearchHit[]): SearchRow[] {
  const groups = new Map<string, SearchHit[]>();
  for (const hit of hits) groups.set(hit.nebula.id, [...(groups.get(hit.nebula.id) ?? []), hit]);
  return [...groups].flatMap(([id, group]) => [
    { key: id, name: group[0]?.nebula.name ?? '', count: group.length },
    ...group.map((hit) => ({ key: hit.message.id, hit })),
  ]);
}

/** "12+ messages in 3 nebulas · newest first" */
export function countLine(hits: readonly SearchHit[], hasMore: boolean) {
  const nebulas = new Set(hits.map(({ nebula }) => nebula.id)).size;
  const count = `${hits.length}${hasMore ? '+' : ''} message${hits.length === 1 ? '' : 's'}`;
  return `${count} in ${plural(nebulas, 'nebula')} · newest first`;
}

export type Day = { label: string; at: string };

/** The days before which one can search. Today's messages are before the end of today. */
export function daysBefore(now = new Date()): Day[] {
  const midnight = (days: number) =>
    new Date(now.getFullYear(), now.getMonth(), now.getDate() + days).toISOString();
  return [
    { label: 'Today', at: midnight(1) },
    { label: 'Yesterday', at: midnight(0) },
    ...[2, 3, 4, 5, 6].map((back) => {
      const day = lastWeekday((now.getDay() - back + 7) % 7, now);
      return { label: day.toLocaleDateString('en-US', { weekday: 'long' }), at: day.toISOString() };
    }),
  ];
}
