import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect, useRef, useState } from 'react';
import type { Message } from '@/core/records';
import { isNebulaChat } from '@/core/stores/constellations';
import { loadUntil } from '@/core/stores/history';
import { chatMessages } from '@/core/stores/messages';
import { messageKey } from '@/core/stores/outbox';
import { wait } from '@/core/wait';
import { placeOfMessage } from '@/messages/HeldMessage';
import { moveKeyboardTo } from '@/platform/reach';
import { isTyping } from '@/platform/typing';
import { reduceMotion } from '@/ui/motion';
import { tellRefusal } from '../tellRefusal';

const HIGHLIGHT_MS = 2000;
const LAID_OUT_MS = 80;
/** The longest that the list takes to hear of messages that joined. */
const JOIN_MS = 1000;
const TRIES = 10;
const LOOKS = 2;
/** So near to the middle is near enough, in screens. */
const NEAR = 0.1;

/**
 * Finds a message in the history, brings it to the middle of the list and marks it for a moment. What is shown is
 * asked of the list: rows are given `jumpTo`, and would all be drawn again if it changed with every message.
 */
export function useJumpToMessage(
  chatId: string,
  showUntil: (id: string) => void,
  list: RefObject<LegendListRef | null>,
) {
  const [highlighted, setHighlighted] = useState<string | null>(null);
  const [searching, setSearching] = useState(false);

  useEffect(() => {
    if (highlighted === null) return;
    const timer = setTimeout(() => setHighlighted(null), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [highlighted]);

  /** Only the newest jump goes on, and none once the list has gone. */
  const wanted = useRef<string | null>(null);
  useEffect(
    () => () => {
      wanted.current = null;
    },
    [],
  );

  const jumpTo = async (id: string) => {
    wanted.current = id;
    const isWanted = () => wanted.current === id;
    const find = () => chatMessages(chatId).list.find((held) => held.id === id);
    // What is held is there in a moment, also where the list itself is still to be drawn.
    setSearching(!find());
    if (!isShown(list, find())) {
      await loadUntil(chatId, id, isWanted);
      if (!isWanted()) return;
      showUntil(id);
      for (const end = Date.now() + JOIN_MS; find() && !isShown(list, find()) && Date.now() < end; )
        await wait(0);
      setSearching(false);
    }
    const message = find();
    if (!message) {
      const isSearched = !chatMessages(chatId).hasMore;
      const title = "Couldn't find that message";
      const reason = isSearched ? 'It may have been deleted.' : 'Check your connection and try again.';
      return tellRefusal(chatId, title, isNebulaChat(chatId) ? `${title}. ${reason}` : reason);
    }
    setHighlighted(id);
    await showInMiddle(list, message);
    // Who answers already, goes on.
    if (isWanted() && !isTyping()) moveKeyboardTo(placeOfMessage(id));
  };
  return { highlighted, searching, jumpTo };
}

const isShown = (list: RefObject<LegendListRef | null>, message?: Message) =>
  !!message && list.current?.getState().indexByKey(messageKey(message)) !== undefined;

/**
 * Rows that were never laid out stand at estimated places, so one scroll can end beside the row, and what gets its
 * height afterwards can move it away again: it's there once it has stayed for a moment.
 */
async function showInMiddle(list: RefObject<LegendListRef | null>, message: Message) {
  const key = messageKey(message);
  for (let tries = 0; tries < TRIES && list.current; tries++) {
    const animated = tries === 0 && !reduceMotion() && distanceTo(list.current, key) < 2;
    await list.current.scrollToKey({ key, animated, viewPosition: 0.5 });
    let looks = 0;
    do await wait(LAID_OUT_MS);
    while (list.current && distanceTo(list.current, key) < NEAR && ++looks < LOOKS);
    if (looks === LOOKS) return;
  }
}

/** How many screens the list is away from showing a message in the middle, or as near to it as the list's ends allow. */
function distanceTo(list: LegendListRef, key: string) {
  const { positionByKey, sizes, scroll, scrollLength, contentLength } = list.getState();
  const top = positionByKey(key);
  const height = sizes.get(key);
  if (top === undefined || height === undefined) return Number.POSITIVE_INFINITY;
  const middle = Math.min(top + (height - scrollLength) / 2, contentLength - scrollLength);
  return Math.abs(scroll - Math.max(0, middle)) / scrollLength;
}
