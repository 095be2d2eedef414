import type { Message } from '@/core/records';
import type { Account } from '../people/state';
import { stamp } from '../server/time';
import type { Chat, StoredThread } from './state';

/** Newer events stand in a field of their own. */
export const isEvent = (message: Message) =>
  !!message.event || Object.keys(message).some((field) => field.startsWith('eventLine'));

/** Whether a message is news to its readers: events aren't, but for a missed call. */
export const counts = (message: Message) =>
  !isEvent(message) || (message.event?.type === 'call' && message.event.status === 'missed');

/** What others wrote since somebody has read, newest first. */
export function unreadSince(readAt: string, messages: Message[], userId: string): Message[] {
  const unread: Message[] = [];
  for (let i = messages.length - 1; i >= 0; i--) {
    const message = messages[i];
    if (!message || message.createdAt <= readAt) break;
    if (message.senderId !== userId && !message.deleted && counts(message)) unread.push(message);
  }
  return unread;
}

export function unreadIn(
  chat: Chat,
  me: Account,
  namesMe = (message: Message) => message.mentions.includes(me.id),
) {
  const { readAt = '', closedAt } = chat.members.get(me.id) ?? {};
  // A chat that was closed counts what came since, though nobody has read what came before.
  const since = closedAt && closedAt > readAt ? closedAt : readAt;
  const unread = unreadSince(since, chat.messages, me.id);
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
  if (number === 0) readSignals(chat, userId);
}

/** A forum is read once all its signals are. Says whether one wasn't. */
export function readSignals(chat: Chat, userId: string): boolean {
  const signals = [...chat.threads.values()].filter(({ parentMessageId }) => parentMessageId === null);
  return signals.map((signal) => readThread(signal, userId)).includes(true);
}

export function readThread({ messages, readAt }: StoredThread, userId: string): boolean {
  const last = messages.at(-1)?.createdAt;
  if (!last || (readAt.get(userId) ?? '') >= last) return false;
  readAt.set(userId, last);
  return true;
}
