import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { useWhereAsked } from './front';
import type { Pending } from './pending';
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

type AllProps<Question, Answer> = {
  /** What a `pendingQuestion` that keeps the older ones holds. */
  of: { pending: Pending<Question, Answer> | null; waiting: Pending<Question, Answer>[] };
  /** The answer of those whose screen was left. */
  none: NoInfer<Answer>;
  children: (asked: Pending<Question, Answer>) => ReactNode;
};

/** The sheets of all that is asked: a newer one leaves the others, and what was written there, as they are. */
export const AllAsked = <Question, Answer>({ of, none, children }: AllProps<Question, Answer>) =>
  [...of.waiting, of.pending].map(
    (asked) =>
      asked && (
        <WhereAsked key={asked.id} asked={asked} onGone={() => asked.answer(none)}>
          {children(asked)}
        </WhereAsked>
      ),
  );
