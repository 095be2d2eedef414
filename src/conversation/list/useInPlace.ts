import { useEffect, useState } from 'react';

/** Longer, nobody waits for what was written, whatever has become of the list. */
const PATIENCE_MS = 2000;

/** Whether a list of messages has come to its end since it was drawn, and what it calls when it has. */
export function useInPlace(isEmpty: boolean) {
  const [isInPlace, setIsInPlace] = useState(false);
  const arrive = () => setIsInPlace(true);
  useEffect(() => {
    if (isEmpty) return;
    const timer = setTimeout(() => setIsInPlace(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [isEmpty]);
  return [isInPlace, arrive] as const;
}
