import { onLive } from '@/core/live/bus';
import { once } from '@/core/once';
import type { Message } from '@/core/records';
import { isMutedNow } from '@/core/serverTime';
import { useSession } from '@/core/session';
import { markChatRead } from '@/core/stores/markChatRead';
import { useStore } from '@/core/stores/store';
import { wait } from '@/core/wait';
import { inForeground, onForegroundChange } from '@/platform/foreground';
import { mentionsMe } from '@/rules';
import { useNight } from '@/ui/flight/flight';
import { dropPeek, useDock } from './dock';

/** A chat that is open on another device of mine is read by then, and needs no banner here. */
const READ_ELSEWHERE_MS = 400;
/** Nobody has read what another message took the place of sooner. */
const TO_READ_MS = 1000;

const isRead = (chatId: string) => !useStore.getState().conversations[chatId]?.unreadCount;
const isUnread = ({ conversationId }: Message) => !isRead(conversationId);

const isGroup = (chatId: string) => useStore.getState().conversations[chatId]?.kind === 'group';

/** I'm writing to that chat in its banner. */
function isAnswered(chatId: string): boolean {
  const { answering, peek } = useDock.getState();
  return answering && peek?.conversationId === chatId;
}

/** Whether a message that I haven't read is worth a banner over the night side. */
function isTold(message: Message): boolean {
  const { conversationId: chatId, event } = message;
  const chat = useStore.getState().conversations[chatId];
  const { mini, hushed } = useDock.getState();
  if (!chat || event || mini === chatId) return false;
  // With the answer, it counts as read.
  if (isAnswered(chatId) || mentionsMe(message, useSession.getState().user?.id ?? '')) return true;
  return !isMutedNow(chat) && !hushed.includes(chatId);
}

/** The rest of an answer would go to somebody else, and a friend's question would be gone before it's read. */
function mustWait(chatId: string): boolean {
  const { answering, peek } = useDock.getState();
  if (!peek || peek.conversationId === chatId) return false;
  return answering || (isGroup(chatId) && !isGroup(peek.conversationId));
}

const hush = (chatId: string) =>
  useDock.setState(({ hushed }) => ({ hushed: [...hushed.filter((id) => id !== chatId), chatId] }));

/** Whoever puts a group's banner away wants no more of them for now. */
export function dismissPeek(): void {
  const { peek } = useDock.getState();
  if (peek && isGroup(peek.conversationId)) hush(peek.conversationId);
  dropPeek();
}

/** I have answered in the banner: the chat is read if that told of everything that's unread there. */
export function readTold(chatId: string): void {
  const { told, peek } = useDock.getState();
  const isToldHere = (message: Message | null) => message?.conversationId === chatId;
  const read = new Set([...told, peek].filter(isToldHere));
  const unread = useStore.getState().conversations[chatId]?.unreadCount ?? 0;
  if (read.size >= unread) markChatRead(chatId);
}

/** Messages of direct chats and groups show in a banner while somebody is on the night side. */
export const startPeeks = once(() => {
  onLive(async (kind, payload) => {
    if (kind !== 'message:new' || !payload.counts) return;
    const { message } = payload;
    await wait(READ_ELSEWHERE_MS);
    if (!inForeground() || useNight.getState().phase !== 'night' || !isUnread(message) || !isTold(message))
      return;
    const chatId = message.conversationId;
    useDock.setState({ [mustWait(chatId) ? 'nextPeek' : 'peek']: message });
    if (useDock.getState().isWatching && isGroup(chatId)) hush(chatId);
  });
  // Whoever comes to the chat reads it there, on whichever device.
  useStore.subscribe(({ conversations }, before) => {
    if (conversations === before.conversations) return;
    const { peek, nextPeek, answering, told, hushed } = useDock.getState();
    if (nextPeek && !isUnread(nextPeek)) useDock.setState({ nextPeek: null });
    if (peek && !answering && !isUnread(peek)) dropPeek();
    if (!told.every(isUnread)) useDock.setState({ told: told.filter(isUnread) });
    if (hushed.some(isRead)) useDock.setState({ hushed: hushed.filter((id) => !isRead(id)) });
  });
  let reading: ReturnType<typeof setTimeout> | undefined;
  useDock.subscribe(({ peek, answering, told }, before) => {
    // Whoever begins to answer it has read it, too.
    const isAnswered = answering && !before.answering;
    if (peek === before.peek && !isAnswered) return;
    clearTimeout(reading);
    if (!peek || told.includes(peek)) return;
    const note = () => useDock.setState({ told: [...useDock.getState().told, peek] });
    if (isAnswered) note();
    else reading = setTimeout(note, TO_READ_MS);
  });
  onForegroundChange((front) => {
    if (!front && !useDock.getState().answering) dropPeek();
  });
});
