/*
 * Waits three seconds after sign-in and cards are there, then loads place, detail and latest
 * messages in turn. Unmounting or a change of user or cards calls it off.
 */
import { useEffect } from 'react';
import { sameSession } from '@/core/late';
import { useSession } from '@/core/session';
import { loadDetail } from '@/core/stores/constellationDetails';
import { useCx } from '@/core/stores/constellations';
import { lastCxPlace, loadCxPlace } from '@/core/stores/cxPlace';
import { loadLatest } from '@/core/stores/history';

const DELAY_MS = 3000;

/** Loads the talk that I read last on the night side, so that it's there when I come back to it. */
export function usePreloadCx() {
  const userId = useSession((s) => s.user?.id);
  // Joined to a string, so a new array with the same ids in the same order doesn't restart the
  // timer.
  const cards = useCx((s) => s.cards.map(({ id }) => id).join());
  useEffect(() => {
    if (!userId || !cards) return;
    let isWanted = true;
    const timer = setTimeout(() => preload(() => isWanted), DELAY_MS);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [userId, cards]);
}

async function preload(isWanted: () => boolean): Promise<void> {
  const current = sameSession();
  // Checked again after an await, since the user may have changed meanwhile.
  const goesOn = () => isWanted() && current();
  await loadCxPlace();
  const place = goesOn() && lastCxPlace();
  if (!place) return;
  const { constellationId: cid, nebulaId } = place;
  const detail = useCx.getState().details[cid] ?? (await loadDetail(cid));
  if (!detail || !goesOn()) return;
  // Falls back to the first text nebula if the last one is gone; a last one of another kind loads
  // nothing.
  const nebula =
    detail.nebulas.find(({ id }) => id === nebulaId) ?? detail.nebulas.find(({ kind }) => kind === 'text');
  if (nebula?.kind === 'text') await loadLatest(nebula.conversationId);
}
