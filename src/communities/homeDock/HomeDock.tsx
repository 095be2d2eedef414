/*
 * Renders the dock's sheets once constellations are available and useLater has loaded their code.
 */
import { useCxAvailable } from '@/core/stores/constellations';
import { loadNight } from '@/loaders';
import { useOnNextScreen } from '@/ui/front';
import { useLater } from '@/ui/Later';
import { closeHomeDock, useHomeDock } from './homeDock';
import { usePreloadCx } from './usePreloadCx';

/** My constellations and pinned nebulas, over the chats. */
export function HomeDock() {
  usePreloadCx();
  const available = useCxAvailable();
  // A nebula opened from the dock counts as open too, even when neither sheet is.
  const isOpen = useHomeDock((s) => s.open !== null || s.nebula !== null);
  const { loaded } = useLater(loadNight, isOpen);
  useOnNextScreen(closeHomeDock);
  return available && loaded && <loaded.HomeDockSheets />;
}
