import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect, useState } from 'react';
import type { Message } from '@/core/records';
import { loadUntil } from '@/core/stores/history';
import { messageKey } from '@/core/stores/outbox';
import { inform } from '@/ui/overlays';

const HIGHLIGHT_MS = 2000;
const TRIES = 8;

/** Finds a message in the history, brings it to the middle of the list and marks it for a moment. */
export function useJumpToMessage(
  chatId: string,
  messages: readonly Message[],
  list: RefObject<LegendListRef | null>,
) {
  const [pending, setPending] = useState<string | null>(null);
  const [highlighted, setHighlighted] = useState<string | null>(null);

  const jumpTo = async (messageId: string) => {
    if (await loadUntil(chatId, messageId)) setPending(messageId);
    else await inform("Couldn't find that message", 'It may have been deleted.');
  };

  useEffect(() => {
    const message = pending !== null && messages.find(({ id }) => id === pending);
    if (!message || !list.current) return;
    setPending(null);
    setHighlighted(message.id);
    showInMiddle(list.current, messageKey(message));
  }, [pending, messages, list]);

  useEffect(() => {
    if (highlighted === null) return;
    const timer = setTimeout(() => setHighlighted(null), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [highlighted]);

  return { highlighted, jumpTo };
}

/** Rows that were never laid out stand at estimated places, so one scroll can end beside the row. */
async function showInMiddle(list: LegendListRef, key: string) {
  for (let tries = 0; tries < TRIES && !isInView(list, key); tries++) {
    await list.scrollToKey({ key, animated: false, viewPosition: 0.5 });
  }
}

function isInView(list: LegendListRef, key: string) {
  const { positionByKey, sizes, scroll, scrollLength } = list.getState();
  const top = positionByKey(key);
  const height = sizes.get(key);
  return top !== undefined && height !== undefined && top >= scroll && top + height <= scroll + scrollLength;
}
