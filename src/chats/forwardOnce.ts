import { api } from '@/core/api';
import { makeOnce, sinceNow } from '@/core/lostAnswers';
import type { ForwardResult } from '@/core/records';
import { useSession } from '@/core/session';

/** Forwards a message to some chats. After a lost answer, they show who has it. */
export function forwardOnce(mid: string, to: readonly string[], note: string) {
  const myId = useSession.getState().user?.id;
  const isNew = sinceNow();
  return makeOnce(
    ['forward', mid, to, note],
    () => api.forwardMessage(mid, [...to], note),
    async () => {
      const chats = await Promise.all(to.map((id) => api.loadMessages(id)));
      const unread = chats.find((result) => !result.ok);
      if (unread && !unread.ok) return unread;
      const got = chats.map(
        (result) =>
          result.ok &&
          result.data.messages.some(
            (message) => message.forwarded && message.senderId === myId && isNew(message),
          ),
      );
      const result: ForwardResult = {
        sent: to.filter((_, at) => got[at]),
        failed: to
          .filter((_, at) => !got[at])
          .map((conversationId) => ({ conversationId, reason: "It didn't arrive there." })),
      };
      return { ok: true, data: result.sent.length > 0 ? result : undefined };
    },
  );
}
