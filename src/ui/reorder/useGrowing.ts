import { useEffect, useState } from 'react';

/** Fills a phone's screen. */
const FIRST_ROWS = 10;
const MORE_ROWS = 4;

/** How many of the rows are drawn: soon all, but only some at a time, so that a long list never holds up the screen. */
export function useGrowing(length: number) {
  const [list, setList] = useState({ length, drawn: FIRST_ROWS });
  if (length !== list.length) {
    // Such as the outcome of another search.
    const isOther = Math.abs(length - list.length) > MORE_ROWS;
    setList({ length, drawn: isOther ? FIRST_ROWS : list.drawn });
  }
  const { drawn } = list;
  useEffect(() => {
    if (drawn >= length) return;
    const timer = setTimeout(() => setList({ length, drawn: drawn + MORE_ROWS }));
    return () => clearTimeout(timer);
  }, [drawn, length]);
  return drawn;
}
