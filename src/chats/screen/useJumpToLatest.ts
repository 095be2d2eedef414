import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import type { Message } from '@/core/records';
import { reduceMotion } from '@/ui/motion';
import { newSince } from './newSince';

/** The reader has come back once they are this close to the newest message. */
const BACK_WITHIN = 48;

/**
 * Notices when the reader of a list, whose messages run from the oldest to the newest, is more than a screen away
 * from its end, and counts what others write meanwhile.
 */
export function useJumpToLatest(
  messages: readonly Message[],
  meId: string,
  list: RefObject<LegendListRef | null>,
  onJump: () => void,
) {
  const [away, setAway] = useState(false);
  const [anchorId, setAnchorId] = useState<string | null>(null);
  /** Known at once: several scroll events can come before the next drawing. */
  const isAway = useRef(false);

  const turn = (next: boolean) => {
    isAway.current = next;
    setAway(next);
    setAnchorId(next ? (messages.at(-1)?.id ?? null) : null);
  };

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const fromEnd = contentSize.height - layoutMeasurement.height - contentOffset.y;
    const next = fromEnd > (isAway.current ? BACK_WITHIN : layoutMeasurement.height);
    if (next !== isAway.current) turn(next);
  };

  const jump = () => {
    list.current?.scrollToEnd({ animated: !reduceMotion() });
    turn(false);
    onJump();
  };

  return { away, count: newSince(messages, anchorId, meId), jump, onScroll };
}
