import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { useWhereAsked } from './front';
import { InFrontContext } from './useWhileSeen';

type Props = {
  /** A `pendingQuestion`, or what else there is a new one of each time. */
  asked: object;
  /** Its screen was left for good: it would come up again with the next one at that address. */
  onGone: () => void;
  children: ReactNode;
};

/** Around a sheet that stands in no screen: it belongs to the one that was in front as it was asked for. */
export function WhereAsked({ asked, onGone, children }: Props) {
  const place = useWhereAsked(asked);
  const end = useEffectEvent(onGone);
  useEffect(() => {
    if (place === 'closed') end();
  }, [place]);
  return <InFrontContext value={place === 'in front'}>{children}</InFrontContext>;
}
