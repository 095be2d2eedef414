import { useEffect, useRef } from 'react';

/** Tells, once an answer comes, whether what asked for it is still on screen. */
export function useIsThere(): () => boolean {
  const isThere = useRef(false);
  useEffect(() => {
    isThere.current = true;
    return () => {
      isThere.current = false;
    };
  }, []);
  return () => isThere.current;
}
