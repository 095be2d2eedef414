import type { Message } from '@/core/records';
import type { Account } from '../people/state';
import { stamp } from '../server/time';
import type { Chat } from './state';

/** Newer events stand in a field of their own. */
export const isEvent = (message: Message) =>
  !!message.event || Object.keys(message).some((field) => field.startsWith('eventLine'));

/** Whether a message is news to its readers: events aren't, but for a missed call. */
export const counts = (message: Message) =>
  !isEvent(message) || (message.event?.type === 'call' && message.event.status === 'missed');

export function unreadIn(
  chat: Chat,
  me: Account,
  namesMe = (message: Message) => message.mentions.includes(me.id),
) {
  const readAt = chat.members.get(me.id)?.readAt ?? '';
  const unread: Message[] = [];
  for (let i = chat.messages.length - 1; i >= 0; i--) {
    const message = chat.messages[i];
    if (!message || message.createdAt <= readAt) break;
    if (message.senderId !== me.id && !message.deleted && counts(message)) unread.push(message);
  }
  return {
    unreadCount: unread.length,
    mentionCount: unread.filter(namesMe).length,
  };
}

/** Marks a chat read for somebody up to a message, which stays unread. */
export function readBefore(chat: Chat, userId: string, message: Message) {
  const membership = chat.members.get(userId);
  if (membership) membership.readAt = stamp(Date.parse(message.createdAt) - 1);
}

/** Marks a chat read for somebody but for the last so many messages of others. */
export function leaveUnread(chat: Chat, userId: string, number: number) {
  const membership = chat.members.get(userId);
  const others = chat.messages.filter((message) => message.senderId !== userId && counts(message));
  const first = number > 0 ? others.at(-number) : undefined;
  if (first) readBefore(chat, userId, first);
  else if (membership) membership.readAt = chat.messages.at(-1)?.createdAt ?? membership.readAt;
}
