import { useEffect, useRef, useState } from 'react';
import type { Nebula } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { loadDetail } from '@/core/stores/constellationDetails';
import { loadOlder } from '@/core/stores/history';
import { chatMessages } from '@/core/stores/messages';
import { useStore } from '@/core/stores/store';
import { wait } from '@/core/wait';
import { onForegroundChange } from '@/platform/foreground';
import { firstNewId, type NewSinceInfo } from './sinceLastVisit';

const LOADING_WAIT_MS = 100;
/** Where the first new message is in sight at once, what says how many there are stays for as long as it takes to read. */
const LOOK_EVERY_MS = 10_000;

/** As it was when I came: reading on doesn't move the mark. */
const takeMark = ({ lastReadAt, unreadCount }: Nebula): NewSinceInfo | null =>
  lastReadAt && unreadCount > 0 ? { since: lastReadAt, count: unreadCount } : null;

export type NewSince = ReturnType<typeof useNewSince>;

/** Where the messages begin that are new since my last visit. */
export function useNewSince(constellationId: string, nebula: Nebula) {
  const { id: nebulaId, conversationId: chatId } = nebula;
  const [info, setInfo] = useState(() => takeMark(nebula));
  // What came while the app was away is counted only once the constellation is loaded again.
  useEffect(() => {
    let isOpen = true;
    async function look() {
      const detail = await loadDetail(constellationId);
      const now = detail?.nebulas.find(({ id }) => id === nebulaId);
      const mark = now && takeMark(now);
      if (isOpen && mark) setInfo(mark);
    }
    look();
    const stop = onForegroundChange((front) => {
      if (front) look();
    });
    return () => {
      isOpen = false;
      stop();
    };
  }, [constellationId, nebulaId]);
  const meId = useSession((s) => s.user?.id ?? '');
  const [find] = useState(makeFinder);
  const firstId = useStore(({ messages }) => info && find(messages[chatId]?.list, info.since, meId));
  /** Until it's known what comes before, the first message held needn't be the first new one. */
  const isCertain = useStore(({ messages }) => !!messages[chatId] && reaches(messages[chatId], info));
  const lineAt = isCertain ? firstId : null;

  return {
    /** Null when nothing is new, or what is new is mine. */
    info: firstId ? info : null,
    lineAt,
    ...useReached(chatId, info, lineAt),
    forget: () => setInfo(null),
    /** The first new message, for which older ones may have to be loaded. */
    async findFirst(): Promise<string | null> {
      if (!info) return null;
      const isThere = () => reaches(chatMessages(chatId), info);
      // A page that brings nothing ends the search where it is.
      for (let before = -1; !isThere() && chatMessages(chatId).list.length !== before; ) {
        while (chatMessages(chatId).loading) await wait(LOADING_WAIT_MS);
        before = chatMessages(chatId).list.length;
        if (!isThere()) await loadOlder(chatId);
      }
      return find(chatMessages(chatId).list, info.since, meId);
    },
  };
}

/** Whether the reader was at the first new message. From then on, the way there would lie over others for nothing. */
function useReached(chatId: string, info: NewSinceInfo | null, firstId: string | null) {
  const topmost = useRef('');
  const [reached, setReached] = useState<NewSinceInfo | null>(null);
  const isReached = info !== null && reached === info;
  useEffect(() => {
    if (!firstId || isReached) return;
    const timer = setInterval(() => {
      const { list } = chatMessages(chatId);
      const top = list.findIndex(({ id }) => id === topmost.current);
      if (top >= 0 && top <= list.findIndex(({ id }) => id === firstId)) setReached(info);
    }, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, [chatId, info, firstId, isReached]);
  return {
    isReached,
    onTopmost: ({ id }: Message) => {
      topmost.current = id;
    },
  };
}

type Held = { list: readonly Message[]; begins?: boolean; hasMore: boolean };

const reaches = ({ list: [oldest], begins, hasMore }: Held, info: NewSinceInfo | null) =>
  begins || !hasMore || !info || (!!oldest && Date.parse(oldest.createdAt) <= Date.parse(info.since));

/** The store tells of every change anywhere: it's looked for only in another list. */
function makeFinder() {
  let known: readonly Message[] | undefined;
  let found: string | null = null;
  return (list: readonly Message[] = [], since: string, meId: string) => {
    if (list !== known) found = firstNewId(list, since, meId);
    known = list;
    return found;
  };
}
