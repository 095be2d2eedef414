import { useState } from 'react';
import type { WatchState } from '@/core/records';
import { useCall } from '../engine/useCall';
import { useWatchStore } from '../watch/useWatchStore';
import type { WatchMode } from '../watch/watchPlaces';
import { isIn, sharing, useMyId } from './callFacts';
import { useCallSpace } from './useCallSpace';

/** The video that my call watches, while I'm in it. */
export function useSharedVideo(): WatchState | null {
  const meId = useMyId();
  const callId = useCall(({ call }) => (call && isIn(call, meId) ? call.id : undefined));
  return useWatchStore((s) => (s.callId === callId ? s.watch : null));
}

/** A video that is over makes room for the screen that somebody shares. */
export const useIsInWay = (watch: WatchState | null) =>
  useCall(({ tiles }) => watch?.last?.action === 'ended' && sharing(tiles) !== undefined);

export type WatchForm = ReturnType<typeof useWatchForm>;

/** How the shared video stands among the people of the call. */
export function useWatchForm() {
  const watch = useSharedVideo();
  const { landscape } = useCallSpace();
  const [isFull, setIsFull] = useState(true);
  const [isMini, setIsMini] = useState(false);
  const isInWay = useIsInWay(watch);
  /** How it stood before it made room, and stands again afterwards. */
  const [before, setBefore] = useState<{ isFull: boolean; isMini: boolean } | null>(null);
  if (isInWay !== (before !== null)) {
    setBefore(isInWay ? { isFull, isMini } : null);
    setIsFull(before?.isFull ?? false);
    setIsMini(before?.isMini ?? true);
  }
  if (!watch && isMini) setIsMini(false);
  const mode: WatchMode = landscape ? (isFull ? 'full' : 'parked') : isMini ? 'mini' : 'portrait';
  return {
    watch,
    mode,
    /** Nobody sees what lies beneath. */
    fills: watch !== null && (mode === 'full' || mode === 'portrait'),
    leaveFull: () => setIsFull(false),
    minimize: () => setIsMini(true),
    /** As big as the window lets it be. */
    enlarge: () => (landscape ? setIsFull(true) : setIsMini(false)),
  };
}
