import { api } from '@/core/api';
import { makeOnce, sinceNow } from '@/core/lostAnswers';
import type { Attachment, ForwardResult, Message } from '@/core/records';
import { useSession } from '@/core/session';

/** Forwards a message to some chats. After a lost answer, they show who has it. */
export function forwardOnce(original: Message, to: readonly string[], note: string) {
  const myId = useSession.getState().user?.id;
  const isNew = sinceNow();
  const said = note.trim();
  const has = (messages: Message[]) => {
    const mine = messages.filter((message) => message.senderId === myId && isNew(message));
    return (
      mine.some((message) => message.forwarded && looksOf(message) === looksOf(original)) &&
      (said === '' || mine.some(({ forwarded, body }) => !forwarded && body.trim() === said))
    );
  };
  return makeOnce(
    ['forward', original.id, to, note],
    () => api.forwardMessage(original.id, [...to], note),
    async () => {
      const chats = await Promise.all(to.map((id) => api.loadMessages(id)));
      const unread = chats.find((result) => !result.ok);
      if (unread && !unread.ok) return unread;
      const got = chats.map((result) => result.ok && has(result.data.messages));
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

/** What a message and its copies have in common: each copy has files of its own. */
const looksOf = ({ body, gif, attachments }: Message) =>
  JSON.stringify([body, gif?.id, attachments.map(({ name, size }: Attachment) => [name, size])]);
