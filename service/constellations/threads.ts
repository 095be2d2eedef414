/*
 * Builds the threads kept in a chat's map, shapes what clients see of them and spreads the news
 * when they grow. A thread either hangs from a message of the chat, with parentMessageId set, or
 * stands alone as a forum's signal whose first message is its opening. Reading goes through
 * publicOf, which strips readers, followers and the messages themselves; threadFor then adds one
 * account's own view. A reply runs through sayInThread, which appends it first and tells the
 * members, the parent message, the activity and the pushes afterwards.
 */
import type { Message } from '@/core/records';
import type { Thread } from '@/rules';
import { cutText } from '@/rules';
import { threadTitleFrom } from '@/rules/forums';
import { readThread, unreadSince } from '../chats/reading';
import type { Chat, StoredThread } from '../chats/state';
import { append, change } from '../chats/writing';
import type { Account } from '../people/state';
import { pushMessage } from '../pushes/messages';
import type { Service } from '../server/frame';
import { newId } from '../server/ids';
import { stamp } from '../server/time';
import { namesAnew, tellActivity, textOfMessage } from './nebulas';
import type { Constellation, StoredNebula } from './state';

const PREVIEW_MAX = 200;
const RECENT_MAX = 3;

type Begun = Pick<StoredThread, 'authorId'> & Partial<StoredThread>;

/**
 * The spread of about comes last, so whatever the caller passes replaces the defaults, id and
 * followers included, and even an explicit undefined would. The thread enters chat.threads at
 * once, but nothing is emitted: telling the members is up to the caller.
 */
export function newThread(chat: Chat, nebula: StoredNebula, about: Begun): StoredThread {
  const thread: StoredThread = {
    id: newId(),
    nebulaId: nebula.id,
    parentMessageId: null,
    title: '',
    tagIds: [],
    createdAt: stamp(),
    closed: false,
    pinned: false,
    answerMessageId: null,
    messages: [],
    readAt: new Map(),
    followers: new Set(about.authorId ? [about.authorId] : []),
    ...about,
  };
  chat.threads.set(thread.id, thread);
  return thread;
}

/** Whoever is answered there follows it, as whoever begins it does. */
export const newTrail = (
  chat: Chat,
  nebula: StoredNebula,
  parent: Message,
  authorId: string,
  id: string = newId(),
) =>
  newThread(chat, nebula, {
    id,
    authorId,
    parentMessageId: parent.id,
    title: threadTitleFrom(textOfMessage(parent)),
    followers: new Set([authorId, parent.senderId]),
  });

/** What everybody may know of it. */
function publicOf({ readAt, followers, messages, ...thread }: StoredThread): Thread {
  const [opening] = messages;
  // A signal's opening isn't a reply, so three messages make a replyCount of 2 there and of 3
  // under a parent. For recentIds the senders A, B, A, C, D shrink to A, B, C, D and the last
  // three stay: B, C, D. following and unread are neutral because one payload goes to all members.
  return {
    ...thread,
    replyCount: thread.parentMessageId === null ? Math.max(0, messages.length - 1) : messages.length,
    lastMessageAt: messages.at(-1)?.createdAt ?? thread.createdAt,
    preview: opening && !opening.deleted ? cutText(textOfMessage(opening), PREVIEW_MAX) : null,
    recentIds: [...new Set(messages.slice(-20).map(({ senderId }) => senderId))].slice(-RECENT_MAX),
    following: false,
    unread: 0,
  };
}

/** What somebody hasn't read of it. Who never opened it begins with their first day here. */
export const threadReadAt = (chat: Chat, thread: StoredThread, userId: string) =>
  thread.readAt.get(userId) ?? chat.members.get(userId)?.joinedAt ?? '';

const unreadOf = (chat: Chat, thread: StoredThread, userId: string) =>
  unreadSince(threadReadAt(chat, thread, userId), thread.messages, userId);

/**
 * The personal fields must follow the spread, or publicOf's false and 0 would win. firstMessageId
 * is undefined while the thread is empty.
 */
export const threadFor = (chat: Chat, thread: StoredThread, me: Account) => ({
  ...publicOf(thread),
  following: thread.followers.has(me.id),
  unread: unreadOf(chat, thread, me.id).length,
  firstMessageId: thread.messages[0]?.id,
});

/** A forum counts the signals in which somebody has something to read. */
export function unreadSignals(cx: Constellation, chat: Chat, me: Account) {
  // Counts signals for unread but single messages for mentions: signals with 4, 0 and 2 unread
  // messages, one of which names me, give 2 and 1.
  const unread = [...chat.threads.values()]
    .map((thread) => unreadOf(chat, thread, me.id))
    .filter((messages) => messages.length > 0);
  return {
    unreadCount: unread.length,
    mentionCount: unread.flat().filter((message) => namesAnew(cx, me, message)).length,
  };
}

// What the members hear

export const tellThread = ({ live }: Service, chat: Chat, thread: StoredThread) =>
  live.emit(chat.members.keys(), 'thread:updated', {
    constellationId: chat.constellationId,
    thread: publicOf(thread),
  });

/** The message from which a trail was started tells how long it has become. */
export function tellParent(service: Service, chat: Chat, { id, parentMessageId, ...thread }: StoredThread) {
  const parent = chat.messages.find((message) => message.id === parentMessageId);
  if (!parent) return;
  // Whoever removes a thread must take it out of chat.threads before calling this, since its
  // absence there is what clears the summary on the parent.
  const isThere = chat.threads.has(id);
  const summary = { id, title: thread.title, replyCount: thread.messages.length };
  change(service, chat, parent, { thread: isThere ? summary : undefined });
}

/** Puts a reply at the end of a thread. Who writes there follows it from then on. */
export function sayInThread(
  service: Service,
  chat: Chat,
  thread: StoredThread,
  about: Pick<Message, 'senderId'> & Partial<Message>,
): Message {
  // threadId stands after the spread, so the reply belongs to this thread whatever about carries.
  const message = append(chat, { ...about, threadId: thread.id });
  thread.followers.add(message.senderId);
  readThread(thread, message.senderId);
  service.live.emit(chat.members.keys(), 'thread:message', {
    constellationId: chat.constellationId,
    thread: publicOf(thread),
    message,
  });
  tellParent(service, chat, thread);
  tellActivity(service, chat, message, true);
  pushMessage(service, chat, message);
  return message;
}
