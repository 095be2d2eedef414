import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect, useRef, useState } from 'react';
import type { Message } from '@/core/records';
import { chatMessages } from '@/core/stores/messages';
import { messageKey } from '@/core/stores/outbox';
import { onDraw, useStore } from '@/core/stores/store';

/** So many are drawn at first: a chat opens equally fast however much of its history is held. */
const PART = 200;

/** So many before the reader comes to what is left out, more of it joins. */
const NEAR = 100;
/** So many are placed in the list at once, before a phone falters. */
const MANY = 1000;

const NONE: Message[] = [];

/** After a jump far back, what lies between the messages there and the newest ones: the ids of those beside it. */
type Gap = { after?: string; before?: string };

/** The newest messages of a chat, and more of them as the reader goes back or jumps there. */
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
  const [gap, setGap] = useState<Gap | null>(null);
  const messages = without(gap, held, start);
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

  /** What is left out joins before the reader comes to it, from either side. */
  const closeGap = (topId: string) => {
    const [from, to] = endsOf(gap, held);
    const top = held.findIndex(({ id }) => id === topId);
    if (from === to || top < from - NEAR || top >= to + NEAR) return;
    if (top >= to) holdPlace(list.current);
    setGap(top < from ? gapBetween(held, from + PART, to) : gapBetween(held, from, to - PART));
  };

  return {
    messages,
    hasMore: start > 0 || serverHasMore,
    isLoaded,
    showOlder: () => {
      if (start === 0) return loadOlder(chatId);
      holdPlace(list.current);
      setLeft(start - PART);
    },
    /** Of thousands that lie between a message and the newest ones, only those around it join. */
    showUntil: (id: string) => {
      const { list: now } = chatMessages(chatId);
      const at = now.findIndex((message) => message.id === id);
      if (at < 0) return;
      const shown = now.findIndex((message) => message.id === (gap?.before ?? held[start]?.id));
      const [from, to] = [at + PART, Math.min(shown, now.length - PART)];
      const isFar = to - from > MANY;
      setLeft(isFar ? at - PART : 0);
      setGap(isFar ? gapBetween(now, from, to) : null);
    },
    onFirstVisible: ({ message: { id, createdAt } }: { message: Message }) => {
      way.current = { back: createdAt < way.current.top, top: createdAt };
      if (gap) closeGap(id);
    },
  };
}

const gapBetween = (list: Message[], from: number, to: number): Gap | null =>
  from < to ? { after: list[from - 1]?.id, before: list[to]?.id } : null;

/** Where it begins and ends. Once one of those beside it has gone, all are shown. */
function endsOf(gap: Gap | null, list: Message[]) {
  const from = gap ? list.findIndex(({ id }) => id === gap.after) + 1 : 0;
  const to = gap ? list.findLastIndex(({ id }) => id === gap.before) : 0;
  return from > 0 && to > from ? ([from, to] as const) : ([0, 0] as const);
}

function without(gap: Gap | null, list: Message[], start: number) {
  const [from, to] = endsOf(gap, list);
  if (from > start) return [...list.slice(start, from), ...list.slice(to)];
  return start > 0 ? list.slice(start) : list;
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
