/*
 * Keeps which nebula's sheet is open, or null, in a store that the nebula menu can set from
 * outside any component and signing out clears.
 */
import { create } from 'zustand';
import { onSignOut } from '@/core/session';

type Open = { constellationId: string; nebulaId: string };

/** The nebula whose notifications are being looked at. */
export const useNebulaSheet = create<{ open: Open | null }>()(() => ({ open: null }));

export const openNebulaSheet = (constellationId: string, nebulaId: string) =>
  useNebulaSheet.setState({ open: { constellationId, nebulaId } });

export const closeNebulaSheet = () => useNebulaSheet.setState({ open: null });

onSignOut(closeNebulaSheet);
