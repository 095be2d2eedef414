import { canControlWatch } from '@/rules';
import { useCall } from '../engine/useCall';
import { CtrlButton } from './CtrlButton';
import { isAnswered, isIn, useMyId } from './callFacts';
import type { WatchForm } from './useWatchForm';

type Props = { form: WatchForm; onChoose: () => void };

/** Starts a video for everybody in the call, and later leads back to it. */
export function WatchButton({ form: { watch, mode, enlarge }, onChoose }: Props) {
  const meId = useMyId();
  const isOffered = useCall(
    ({ call, tiles }) => call !== null && isIn(call, meId) && isAnswered(call, tiles),
  );
  if (!isOffered) return null;
  if (!watch) return <CtrlButton icon="watch" label="Watch a video together" onPress={onChoose} />;
  // Label and action are picked as a pair. In a form not named here, someone who may not control
  // the video gets no action.
  const [what, press] =
    mode === 'full' || mode === 'parked'
      ? [': full screen', enlarge]
      : mode === 'mini'
        ? [': make the video big', enlarge]
        : canControlWatch(watch, meId ?? '')
          ? [': change the video', onChoose]
          : [''];
  return <CtrlButton lit icon="watch" label={`Watching together${what}`} onPress={press} />;
}
