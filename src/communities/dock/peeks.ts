import { onLive } from '@/core/live/bus';
import { once } from '@/core/once';
import type { Message } from '@/core/records';
import { isMutedNow } from '@/core/serverTime';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { inForeground, onForegroundChange } from '@/platform/foreground';
import { mentionsMe } from '@/rules';
import { useNight } from '@/ui/flight/flight';
import { dropPeek, useDock } from './dock';

/** Whether a message that I haven't read is worth a banner over the night side. */
function isTold(message: Message): boolean {
  const { conversationId: chatId, event } = message;
  const chat = useStore.getState().conversations[chatId];
  if (!chat || event || useDock.getState().mini === chatId) return false;
  return !isMutedNow(chat) || mentionsMe(message, useSession.getState().user?.id ?? '');
}

/** Messages of direct chats and groups show in a banner while somebody is on the night side. */
export const startPeeks = once(() => {
  onLive((kind, payload) => {
    if (kind !== 'message:new' || !payload.counts) return;
    if (!inForeground() || useNight.getState().phase !== 'night' || !isTold(payload.message)) return;
    // The rest of an answer would go to somebody else.
    useDock.setState(({ answering }) =>
      answering ? { nextPeek: payload.message } : { peek: payload.message },
    );
  });
  // Whoever comes to the chat reads it there.
  useStore.subscribe(({ viewing }, before) => {
    const { peek, answering } = useDock.getState();
    if (viewing !== before.viewing && peek?.conversationId === viewing && !answering) dropPeek();
  });
  onForegroundChange((front) => {
    if (!front && !useDock.getState().answering) dropPeek();
  });
});
