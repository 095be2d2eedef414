import { useAfter } from '@/ui/clocks';

const PATIENCE_MS = 700;

/**
 * Whether everything has an answer, or has had its time. What stands below a list waits for that, so that nothing is
 * pushed down under somebody's finger.
 */
export function useAnswered(...answers: { data: unknown; problem: unknown }[]) {
  const hasWaited = useAfter(PATIENCE_MS);
  return hasWaited || answers.every(({ data, problem }) => data || problem);
}
