import type { ReactNode } from 'react';
import { useIsWhereAsked } from './front';
import { InFrontContext } from './useWhileSeen';

type Props = {
  /** A `pendingQuestion`, or what else there is a new one of each time. */
  asked: object;
  children: ReactNode;
};

/** Around a sheet that stands in no screen: it belongs to the one that was in front as it was asked for. */
export const WhereAsked = ({ asked, children }: Props) => (
  <InFrontContext value={useIsWhereAsked(asked)}>{children}</InFrontContext>
);
