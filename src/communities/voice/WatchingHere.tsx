import { useMyId, usePersonOf } from '@/calls/screen/callFacts';
import { WatchPortrait } from '@/calls/watch/WatchScreen';
import type { WatchState } from '@/core/records';
import { ThemeOverride } from '@/ui/theme';

/** The video that everybody here watches together. */
export function WatchingHere({ watch }: { watch: WatchState }) {
  const people = usePersonOf();
  const meId = useMyId();
  if (!meId) return null;
  return (
    <ThemeOverride mode="dark">
      <WatchPortrait watch={watch} meId={meId} people={people} />
    </ThemeOverride>
  );
}
