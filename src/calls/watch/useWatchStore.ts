import { create } from 'zustand';
import type { WatchReaction, WatchState } from '@/core/records';

/** A reaction on its way over the video; `x` places it across the width. */
export type FlyingReaction = WatchReaction & { x: number };

type WatchStore = {
  /** The call that is followed. */
  callId: string | null;
  watch: WatchState | null;
  /** Oldest first. */
  flying: FlyingReaction[];
};

export const nothingWatched: WatchStore = { callId: null, watch: null, flying: [] };

/** The video that a call watches. It belongs to the server: what somebody does shows once the server has answered. */
export const useWatchStore = create<WatchStore>()(() => nothingWatched);
