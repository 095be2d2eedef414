import { usePathname } from 'expo-router';
import { useEffect } from 'react';
import { useCxAvailable } from '@/core/stores/constellations';
import { useLater } from '@/ui/Later';
import { closeHomeDock, useHomeDock } from './homeDock';
import { usePreloadCx } from './usePreloadCx';

export const loadHomeDock = () => import('./HomeDockSheets');

/** My constellations and pinned nebulas, over the chats. */
export function HomeDock() {
  usePreloadCx();
  const available = useCxAvailable();
  const isOpen = useHomeDock((s) => s.open !== null || s.nebula !== null);
  const { loaded } = useLater(loadHomeDock, isOpen);
  const path = usePathname();
  // biome-ignore lint/correctness/useExhaustiveDependencies: it belongs to the screen over which it was opened
  useEffect(closeHomeDock, [path]);
  return available && loaded && <loaded.HomeDockSheets />;
}
