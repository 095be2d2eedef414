import type { ReactNode } from 'react';
import { Spinner } from './controls';
import { NotLoaded } from './NotLoaded';

type Props = {
  isLoaded: boolean;
  problem: { message: string } | null;
  reload: () => void;
  /** Says that there is nothing. */
  children: ReactNode;
};

/** In place of a list's rows. A list that didn't come isn't an empty one. */
export function EmptyList({ isLoaded, problem, reload, children }: Props) {
  if (isLoaded) return children;
  return problem ? <NotLoaded onTryAgain={reload} text={problem.message} /> : <Spinner />;
}
