import { useCxAvailable } from '@/core/stores/constellations';
import { useLater } from '@/ui/Later';
import { useOnNextScreen } from '@/ui/useOnNextScreen';
import { closeHomeDock, useHomeDock } from './homeDock';
import { usePreloadCx } from './usePreloadCx';

export const loadHomeDock = () => import('./HomeDockSheets');

/** My constellations and pinned nebulas, over the chats. */
export function HomeDock() {
  usePreloadCx();
  const available = useCxAvailable();
  const isOpen = useHomeDock((s) => s.open !== null || s.nebula !== null);
  const { loaded } = useLater(loadHomeDock, isOpen);
  useOnNextScreen(closeHomeDock);
  return available && loaded && <loaded.HomeDockSheets />;
}
