import { create } from 'zustand';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { onSignOut } from '@/core/session';
import { loadDetail } from '@/core/stores/constellationDetails';
import { cxSay, useCx } from '@/core/stores/constellations';

type Open = { constellationId: string; userId: string };

/** Whose sheet is open. */
export const useMemberSheet = create<{ open: Open | null }>()(() => ({ open: null }));

export const closeMemberSheet = (): void => useMemberSheet.setState({ open: null });

onSignOut(closeMemberSheet);

const isHere = (details: Record<string, ConstellationDetail>, { constellationId, userId }: Open) =>
  details[constellationId]?.members.some(({ user }) => user.id === userId) ?? false;

/** Shows what can be done with a member, from any screen of the night side. */
export async function openMemberSheet(constellationId: string, userId: string): Promise<void> {
  const open = { constellationId, userId };
  useMemberSheet.setState({ open });
  if (isHere(useCx.getState().details, open)) return;
  // Whoever has just joined may be newer than what is known here. Whoever isn't there by then has left.
  await loadDetail(constellationId);
  if (useMemberSheet.getState().open !== open || isHere(useCx.getState().details, open)) return;
  closeMemberSheet();
  cxSay("They aren't in this constellation any more.");
}

/** It closes when its member or the constellation is gone, and doesn't come back with them. */
useCx.subscribe(({ details }, before) => {
  const { open } = useMemberSheet.getState();
  if (open && details !== before.details && isHere(before.details, open) && !isHere(details, open)) {
    closeMemberSheet();
  }
});
