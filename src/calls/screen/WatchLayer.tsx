import { useCall } from '../engine/useCall';
import { WatchScreen } from '../watch/WatchScreen';
import { useMyId, usePersonOf } from './callFacts';
import { SoloBanner } from './SoloCountdown';
import { useCallSpace } from './useCallSpace';
import type { WatchForm } from './useWatchForm';

type Props = {
  form: WatchForm;
  /** The app is only a small window on the phone, which shows the call's people. */
  isSmall: boolean;
};

/** How high the call's controls stand along the foot of an upright window. */
const CONTROLS = 104;

/** The shared video, above the call's people and controls. */
export function WatchLayer({ form, isSmall }: Props) {
  const { watch, mode, leaveFull, minimize, enlarge } = form;
  const tiles = useCall((s) => s.tiles);
  const conversationId = useCall((s) => s.call?.conversationId);
  const people = usePersonOf();
  const meId = useMyId();
  const { insets } = useCallSpace();
  if (!watch || !meId || !conversationId) return null;
  return (
    <WatchScreen
      watch={watch}
      meId={meId}
      people={people}
      tiles={tiles}
      conversationId={conversationId}
      top={insets.top + 64}
      bottom={insets.bottom + CONTROLS}
      mode={isSmall ? 'parked' : mode}
      notice={<SoloBanner />}
      onExitFull={leaveFull}
      onMinimize={minimize}
      onExpand={enlarge}
    />
  );
}
