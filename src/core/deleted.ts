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
  if (copy.deleted) deleted.add(copy.id);
  return heldWithoutDeleted(copy);
}

/** The same of one that is held. One that I'm deleting isn't deleted yet. */
export function heldWithoutDeleted(held: Message): Message {
  const { id, conversationId, threadId, senderId, createdAt, clientId, replyTo } = held;
  if (!held.deleted && deleted.has(id)) {
    return newMessage({ id, conversationId, threadId, senderId, createdAt, clientId, deleted: true });
  }
  if (!replyTo || replyTo.deleted || !deleted.has(replyTo.id)) return held;
  return { ...held, replyTo: { ...replyTo, body: '', deleted: true, attachment: null } };
}
