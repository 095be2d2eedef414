import type { Message } from './records';

/** The message, without the text of the one that it quotes when that was deleted. */
export function hideDeletedQuote(message: Message, isDeleted: (id: string) => boolean): Message {
  const { replyTo } = message;
  if (!replyTo || replyTo.deleted || !isDeleted(replyTo.id)) return message;
  return { ...message, replyTo: { ...replyTo, body: '', deleted: true, attachment: null } };
}
