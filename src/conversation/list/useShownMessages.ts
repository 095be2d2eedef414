import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect, useRef, useState } from 'react';
import type { Message } from '@/core/records';
import { chatMessages } from '@/core/stores/messages';
import { messageKey } from '@/core/stores/outbox';
import { onDraw, useStore } from '@/core/stores/store';

/** So many are drawn at first: a chat opens equally fast however much of its history is held. */
const PART = 200;

const NONE: Message[] = [];

/** The newest messages of a chat, and more of them as the reader goes back. */
export function useShownMessages(
  chatId: string,
  list: RefObject<LegendListRef | null>,
  loadOlder: (chatId: string) => void,
) {
  const held = useStore((s) => s.messages[chatId]?.list) ?? NONE;
  const serverHasMore = useStore(
    ({ messages }) => !messages[chatId]?.begins && (messages[chatId]?.hasMore ?? true),
  );
  const isLoaded = useStore(({ messages }) => messages[chatId]?.loaded ?? false);
  /** How many of the oldest are left out. */
  const [left, setLeft] = useState(() => chatMessages(chatId).list.length - PART);
  const start = Math.max(0, Math.min(left, held.length - PART));
  /** Whether the reader goes back or forth, and the message on top. */
  const way = useRef({ back: true, top: '' });

  useEffect(
    () =>
      onDraw(({ messages }, before) => {
        const [now, then] = [messages[chatId]?.list ?? NONE, before.messages[chatId]?.list ?? NONE];
        const joinsAbove = now.length > then.length && now.at(-1) === then.at(-1);
        if (now[0] !== then[0] || joinsAbove) holdPlace(list.current, now, way.current.back);
      }),
    [chatId, list],
  );

  return {
    messages: start > 0 ? held.slice(start) : held,
    hasMore: start > 0 || serverHasMore,
    isLoaded,
    showOlder: () => {
      if (start === 0) return loadOlder(chatId);
      holdPlace(list.current);
      setLeft(start - PART);
    },
    showAll: () => setLeft(0),
    onFirstVisible: ({ message: { createdAt } }: { message: Message }) => {
      way.current = { back: createdAt < way.current.top, top: createdAt };
    },
  };
}

/**
 * While messages join, the row being read stays in its place until the reader scrolls on, however long the new ones take
 * to be laid out. Where they fill a gap in view, and the reader came from below it, that is the last row: what joins is
 * read next. The oldest row can't be held on to: it may turn out to go on with a run, and shrink.
 */
function holdPlace(list: LegendListRef | null, messages: Message[] = NONE, goesBack = false) {
  if (!list) return;
  const { data, start, end } = list.getState();
  const placeOf = (index: number) => messages.findIndex(({ id }) => id === data[index]?.message.id);
  const fillsGap = placeOf(end) - placeOf(start) > end - start;
  const row: { message: Message } | undefined = data[Math.max(goesBack && fillsGap ? end : start, 1)];
  if (row) list.anchorVisibleContent({ key: messageKey(row.message) });
}
