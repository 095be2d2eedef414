import { useEffect } from 'react';
import { onLive } from '@/core/live/bus';
import { loadDetail } from '@/core/stores/constellationDetails';
import { useCx } from '@/core/stores/constellations';
import { useSeen } from '@/ui/useWhileSeen';

/** One constellation, asked for anew by each screen that opens; `problem` says why it is missing. */
export function useConstellation(cid: string) {
  const detail = useSeen(useCx((s) => s.details[cid]));
  const problem = useCx((s) => s.problems[cid]);
  const isMissing = !detail;
  useEffect(() => {
    loadDetail(cid);
  }, [cid]);
  useEffect(() => {
    if (!isMissing) return;
    loadDetail(cid);
    return onLive((kind) => {
      if (kind === 'connected') loadDetail(cid);
    });
  }, [cid, isMissing]);
  return { detail, problem };
}
