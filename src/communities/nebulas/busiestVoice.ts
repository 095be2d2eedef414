import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';

type Places = Pick<ConstellationDetail, 'voice' | 'nebulas'>;

/** The voice nebula with the most people in it, other than the one that I'm in. */
export function busiestVoice(
  { voice, nebulas }: Places,
  mine?: string,
): { nebula: Nebula; count: number } | null {
  let busiest: { nebula: Nebula; count: number } | null = null;
  for (const { nebulaId, userIds } of voice) {
    const nebula = nebulas.find(({ id }) => id === nebulaId);
    if (nebula && nebulaId !== mine && userIds.length > (busiest?.count ?? 0)) {
      busiest = { nebula, count: userIds.length };
    }
  }
  return busiest;
}
