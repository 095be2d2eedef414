import { useCxAvailable } from '@/core/stores/constellations';
import { useLater } from '@/ui/Later';
import { useHomeDock } from './homeDock';

export const loadHomeDock = () => import('./HomeDockSheets');

/** My constellations and pinned nebulas, over the chats. */
export function HomeDock() {
  const available = useCxAvailable();
  const isOpen = useHomeDock((s) => s.open !== null || s.nebula !== null);
  const { loaded } = useLater(loadHomeDock, isOpen);
  return available && loaded && <loaded.HomeDockSheets />;
}
