import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { cantPost } from '@/core/roles';
import { serverNow } from '@/core/serverTime';
import { useNow } from '@/ui/clocks';

/** Why I can't write in a nebula. A time-out ends by itself. */
export function useCantPost(c: ConstellationDetail, n: Nebula) {
  const { timedOutUntil } = c.me;
  const isTimedOut = timedOutUntil !== null && Date.parse(timedOutUntil) > serverNow();
  const now = useNow(isTimedOut ? 1000 : 60_000);
  return cantPost(c, n, Math.max(now, serverNow()));
}
