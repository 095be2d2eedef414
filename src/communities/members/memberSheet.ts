import { create } from 'zustand';
import { onSignOut } from '@/core/session';

type Open = { constellationId: string; userId: string };

/** Whose sheet is open. */
export const useMemberSheet = create<{ open: Open | null }>()(() => ({ open: null }));

/** Shows what can be done with a member, from any screen of the night side. */
export const openMemberSheet = (constellationId: string, userId: string): void =>
  useMemberSheet.setState({ open: { constellationId, userId } });

export const closeMemberSheet = (): void => useMemberSheet.setState({ open: null });

onSignOut(closeMemberSheet);
