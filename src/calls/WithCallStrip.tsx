import type { ReactNode } from 'react';
import { useIsWithin } from '@/ui/front';
import { isShown, useCall } from './engine/useCall';
import { useTopEdges } from './freeTop';
import { UnderStrip } from './UnderStrip';

/** A call that runs stays in view, above the screens, wherever its own screen isn't. */
export function WithCallStrip({ children }: { children: ReactNode }) {
  const isInCall = useCall(isShown);
  const hasOwnScreen = useHasOwnScreen();
  return (
    <UnderStrip
      when={isInCall && !hasOwnScreen}
      onLayout={({ nativeEvent }) => useTopEdges.setState({ top: nativeEvent.layout.y })}
    >
      {children}
    </UnderStrip>
  );
}

/** The night side's screens each show by themselves that I'm in one of its nebulas. */
function useHasOwnScreen() {
  const isVoice = useCall((s) => s.voice !== null);
  const isCall = useIsWithin('/call');
  const isAtNight = useIsWithin('/constellations');
  return isCall || (isVoice && isAtNight);
}
