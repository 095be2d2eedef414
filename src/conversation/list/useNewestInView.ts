import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, use, useEffect, useState } from 'react';
import { hideChat, useLanternsInView } from '@/core/sight';
import { InFrontContext } from '@/ui/useWhileSeen';
import type { Row } from './ListRow';
import { TOP } from './ListTop';

/** Whoever is led to an older message sees the newest one only for an instant. */
const GLIMPSE_MS = 300;
/** So much above the first words of a message may be out of view. */
const EDGE = 10;

type About = {
  /** Nobody has written there yet. */
  isEmpty: boolean;
  /** The list is there, and has come to its end. */
  isInPlace: boolean;
  /** What comes is brought into view. */
  follows: boolean;
};

/** Tells `core/sight` what somebody has in view of a list. */
export function useNewestInView(
  chatId: string,
  list: RefObject<LegendListRef | null>,
  { isEmpty, isInPlace, follows }: About,
) {
  const isInFront = use(InFrontContext);
  const [isAtEnd, setIsAtEnd] = useState(false);
  const isScrolledUp = isInFront && !isEmpty && !(isAtEnd && follows);
  useEffect(() => (isScrolledUp ? hideChat('scrolledUp', chatId) : undefined), [chatId, isScrolledUp]);
  useEffect(() => {
    if (!isInPlace) return;
    const stop = list.current?.getState().listen('isFollowingEnd', setIsAtEnd);
    const look = () => setIsAtEnd(list.current?.getState().isFollowingEnd ?? true);
    const timer = setTimeout(look, GLIMPSE_MS);
    return () => {
      stop?.();
      clearTimeout(timer);
    };
  }, [isInPlace, list]);

  useLanternsInView(chatId, () => {
    const state = list.current?.getState();
    // The same chat may be shown beside a call, over this list.
    if (!state || !isInFront) return () => false;
    const { data, start, end, scroll, positionAtIndex } = state;
    // Of the topmost row, only the end may be in view.
    const isCut = TOP + positionAtIndex(start) + EDGE < scroll;
    const rows: Row[] = data.slice(isCut ? start + 1 : start, end + 1);
    return (id) => rows.some(({ message }) => message.id === id);
  });
}
