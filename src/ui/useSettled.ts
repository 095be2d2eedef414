import { useEffect, useState } from 'react';

const DOUBLE_TAP_MS = 350;

/**
 * False for a moment after something else has come into place. A double tap on what stood there before must not
 * press what nobody has seen yet.
 */
export function useSettled(inPlace: string | number): boolean {
  const [settled, setSettled] = useState<string | number>();
  useEffect(() => {
    const timer = setTimeout(() => setSettled(inPlace), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [inPlace]);
  return settled === inPlace;
}
