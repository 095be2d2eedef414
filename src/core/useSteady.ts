import { useEffect, useState } from 'react';

/** The value as it has been for so many ms. Until something has, `first`. */
export function useSteady<T, First = T>(value: T, ms: number, first: T | First = value): T | First {
  const [steady, setSteady] = useState(first);
  useEffect(() => {
    const timer = setTimeout(() => setSteady(value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return steady;
}
