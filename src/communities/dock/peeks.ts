import { onLive } from '@/core/live/bus';
import { once } from '@/core/once';
import type { Message } from '@/core/records';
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

const isUnread = ({ conversationId }: Message) =>
  Boolean(useStore.getState().conversations[conversationId]?.unreadCount);

/** Whether a message that I haven't read is worth a banner over the night side. */
function isTold(message: Message): boolean {
  const { conversationId: chatId, event } = message;
  const chat = useStore.getState().conversations[chatId];
  if (!chat || event || useDock.getState().mini === chatId) return false;
  return !isMutedNow(chat) || mentionsMe(message, useSession.getState().user?.id ?? '');
}

/** Messages of direct chats and groups show in a banner while somebody is on the night side. */
export const startPeeks = once(() => {
  onLive(async (kind, payload) => {
    if (kind !== 'message:new' || !payload.counts) return;
    const { message } = payload;
    await wait(READ_ELSEWHERE_MS);
    if (!inForeground() || useNight.getState().phase !== 'night' || !isUnread(message) || !isTold(message))
      return;
    // The rest of an answer would go to somebody else.
    useDock.setState(({ answering }) => (answering ? { nextPeek: message } : { peek: message }));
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
