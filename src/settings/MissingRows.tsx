import { Loading } from '@/ui/Loading';
import { ListProblem } from './ListProblem';

type Props = {
  of: { data: unknown; problem: { message: string } | null; reload: () => void };
  /** Said when they couldn't be loaded. Without it, the reason is. */
  text?: string;
};

/** Stands in the place of rows until they are loaded. */
export function MissingRows({ of: { data, problem, reload }, text }: Props) {
  if (data) return null;
  return problem ? <ListProblem text={text ?? problem.message} onTryAgain={reload} /> : <Loading small />;
}
