import type { ReactNode } from 'react';
import { useNow } from '@/ui/clocks';
import { useCall } from './engine/useCall';

/** A shorter break goes unmentioned. */
const SHOW_AFTER_MS = 2500;

type Props = { words?: ReactNode; children: ReactNode };
type LostProps = Required<Props> & { since: number };

/** What is said of the call, unless its room can't be reached: one would think that nobody talks. */
export function UnlessLost({ words = 'Reconnecting…', children }: Props) {
  const since = useCall((s) => s.lostAt);
  if (since === null) return children;
  return (
    <Lost since={since} words={words}>
      {children}
    </Lost>
  );
}

const Lost = ({ since, words, children }: LostProps) => (useNow() - since > SHOW_AFTER_MS ? words : children);
