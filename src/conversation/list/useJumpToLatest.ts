import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import type { Message } from '@/core/records';
import { isLocal } from '@/core/stores/messages';
import { useWritingInCard } from '@/messages/writingInCard';
import { reduceMotion } from '@/ui/motion';
import { useSentHere } from '../sendWithoutEcho';
import { newSince } from './newSince';

/** The reader has come back once they are this close to the newest message. */
const BACK_WITHIN = 48;

/** The phone's keyboard comes over the list's end. Nothing else moves the message in which I write. */
const KEYBOARD_ONLY = { on: { layout: true } };

/**
 * Notices when the reader of a list, whose messages run from the oldest to the newest, is more than a screen away
 * from its end, or has scrolled up and something new is out of sight, and counts what others write meanwhile.
 */
export function useJumpToLatest(
  messages: readonly Message[],
  meId: string,
  list: RefObject<LegendListRef | null>,
) {
  const [away, setAway] = useState(false);
  const [anchorId, setAnchorId] = useState<string | null>(null);
  /** Known at once: several scroll events can come before the next drawing. */
  const isAway = useRef(false);
  const isWriting = useWritingInCard((s) => s.is);
  /** What has come while I wrote in a message waits below it until I go there, also once I have written. */
  const [waits, setWaits] = useState(false);

  const turn = (next: boolean) => {
    isAway.current = next;
    setAway(next);
    setWaits(false);
    setAnchorId(next ? (messages.at(-1)?.id ?? null) : null);
  };

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    // On its way back to the end, or while history joins above, the list can be far from the end for an instant.
    if (!isAway.current && list.current?.getState().isFollowingEnd) return;
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const fromEnd = contentSize.height - layoutMeasurement.height - contentOffset.y;
    const backWithin = waits ? 1 : BACK_WITHIN;
    const next = fromEnd > (isAway.current ? backWithin : layoutMeasurement.height);
    if (next !== isAway.current) turn(next);
  };

  const jump = () => {
    turn(false);
    if (list.current) slideToEnd(list.current);
  };

  const newestId = useRef<string | null>(null);
  useEffect(() => {
    const before = newestId.current;
    newestId.current = messages.at(-1)?.id ?? null;
    if (isAway.current || newSince(messages, before, meId) === 0) return;
    if (!isWriting && list.current?.getState().isFollowingEnd !== false) return;
    isAway.current = true;
    setAway(true);
    setWaits(isWriting);
    setAnchorId(before);
  }, [messages, meId, list, isWriting]);

  // Who writes wants to see what they wrote.
  const sentHere = useSentHere((s) => s.id);
  const newest = messages.at(-1);
  const sentId = newest && (isLocal(newest) || newest.id === sentHere) ? newest.id : null;
  const lastSentId = useRef(sentId);
  useEffect(() => {
    const isNew = sentId !== null && sentId !== lastSentId.current;
    lastSentId.current = sentId;
    if (isNew && (waits || !list.current?.getState().isFollowingEnd))
      list.current?.scrollToEnd({ animated: false });
  }, [sentId, list, waits]);

  const follow = !waits && (!isWriting || KEYBOARD_ONLY);
  return { away, count: newSince(messages, anchorId, meId), jump, onScroll, follow };
}

/**
 * Shows the last half screen of the way. What lies before it may never have been laid out; what came meanwhile wasn't,
 * and a slide over it would end beside the newest message.
 */
async function slideToEnd(list: LegendListRef) {
  const { contentLength, scrollLength, scroll, data, sizes } = list.getState();
  if (reduceMotion() || !sizes.has(data.at(-1)?.key)) return list.scrollToEnd({ animated: false });
  const start = contentLength - 1.5 * scrollLength;
  if (scroll < start) await list.scrollToOffset({ offset: start, animated: false });
  return list.scrollToEnd({ animated: true });
}
