import { useEffect, useRef, useState } from 'react';
import { dayLabel } from '@/rules';

const STAYS_MS = 1200;

type Dated = { message: { createdAt: string } };

/** Names the day of the topmost message while the reader scrolls, and for a moment afterwards. */
export function useDayPill() {
  const [label, setLabel] = useState<string | null>(null);
  const [scrolling, setScrolling] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const held = useRef(false);

  useEffect(() => () => clearTimeout(timer.current), []);

  const hideSoon = () => {
    clearTimeout(timer.current);
    if (!held.current) timer.current = setTimeout(() => setScrolling(false), STAYS_MS);
  };
  const begin = () => {
    setScrolling(true);
    hideSoon();
  };

  return {
    label,
    visible: scrolling && label !== null,
    /** A scroll event that no finger caused shows nothing, but a pill that is there stays until the list rests. */
    onScroll: () => {
      if (scrolling) hideSoon();
    },
    onFirstVisible: ({ message }: Dated) => setLabel(dayLabel(message.createdAt)),
    listProps: {
      onUserScroll: begin,
      onScrollBeginDrag: () => {
        held.current = true;
        begin();
      },
      onScrollEndDrag: () => {
        held.current = false;
        hideSoon();
      },
    },
  };
}
