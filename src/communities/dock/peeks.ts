import { onLive } from '@/core/live/bus';
import { once } from '@/core/once';
import type { Conversation, Message } from '@/core/records';
import { isMutedNow } from '@/core/serverTime';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { wait } from '@/core/wait';
import { inForeground, onForegroundChange } from '@/platform/foreground';
import { mentionsMe } from '@/rules';
import { useNight } from '@/ui/flight/flight';
import { dropPeek, useDock } from './dock';

/** A chat that is open on another device of mine is read by then, and needs no banner here. */
const READ_ELSEWHERE_MS = 400;

const unreadIn = (chatId: string) => useStore.getState().conversations[chatId]?.unreadCount ?? 0;
const isUnread = ({ conversationId }: Message) => unreadIn(conversationId) > 0;

/** I'm writing to that chat in its banner. */
function isAnswered(chatId: string): boolean {
  const { answering, peek } = useDock.getState();
  return answering && peek?.conversationId === chatId;
}

/** Whether a message that I haven't read is worth a banner over the night side. */
function isTold(message: Message): boolean {
  const { conversationId: chatId, event } = message;
  const chat = useStore.getState().conversations[chatId];
  if (!chat || event || useDock.getState().mini === chatId) return false;
  // With the answer, it counts as read.
  if (isAnswered(chatId) || mentionsMe(message, useSession.getState().user?.id ?? '')) return true;
  return !isMutedNow(chat) && !wasToldOverFilm(chat);
}

/** Over a film, a banner tells once of a group, until that is read: the number of unread ones begins anew then. */
function wasToldOverFilm({ id, kind, unreadCount }: Conversation): boolean {
  const told = useDock.getState().overFilm?.[id];
  return kind === 'group' && told !== undefined && unreadCount > told;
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
    useDock.setState(({ answering, overFilm }) => ({
      // The rest of an answer would go to somebody else.
      [answering && !isAnswered(chatId) ? 'nextPeek' : 'peek']: message,
      overFilm: overFilm && { ...overFilm, [chatId]: unreadIn(chatId) },
    }));
  });
  // Whoever comes to the chat reads it there, on whichever device.
  useStore.subscribe(({ conversations }, before) => {
    const { peek, answering } = useDock.getState();
    if (conversations !== before.conversations && peek && !answering && !isUnread(peek)) dropPeek();
  });
  onForegroundChange((front) => {
    if (!front && !useDock.getState().answering) dropPeek();
  });
});
