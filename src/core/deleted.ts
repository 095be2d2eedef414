import { newMessage } from './newMessage';
import type { Message } from './records';
import { onSignOut } from './session';

const deleted = new Set<string>();

onSignOut(() => deleted.clear());

/**
 * A copy of a message as it may be shown: a deletion is final, though older copies of the message, and of those that
 * quote it, may still come.
 */
export function withoutDeleted(copy: Message): Message {
  const { id, conversationId, threadId, senderId, createdAt, clientId, replyTo } = copy;
  if (copy.deleted) deleted.add(id);
  else if (deleted.has(id)) {
    return newMessage({ id, conversationId, threadId, senderId, createdAt, clientId, deleted: true });
  }
  if (!replyTo || replyTo.deleted || !deleted.has(replyTo.id)) return copy;
  return { ...copy, replyTo: { ...replyTo, body: '', deleted: true, attachment: null } };
}

/** The same of one that is held. One that I'm deleting isn't deleted yet. */
export const heldWithoutDeleted = (held: Message): Message => (held.deleted ? held : withoutDeleted(held));
