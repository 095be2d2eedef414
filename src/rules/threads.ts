import { countOf, idOrNull, idsOf, isId, recordOf, textOf, textOrNull } from './payload';

/** A trail under a message of a text nebula, or a signal in a forum nebula. */
export type Thread = {
  id: string;
  nebulaId: string;
  /** The nebula message that a trail was started from. */
  parentMessageId: string | null;
  title: string;
  tagIds: string[];
  authorId: string | null;
  replyCount: number;
  createdAt: string;
  lastMessageAt: string;
  closed: boolean;
  pinned: boolean;
  answerMessageId: string | null;
  preview: string | null;
  recentIds: string[];
  following: boolean;
  unread: number;
  /** Only answers to me tell it, not events. */
  firstMessageId?: string | null;
};

/** An event goes to everybody alike, so it never tells whether I follow the thread or have read it. */
export function cleanThread(value: unknown): Thread | null {
  const thread = recordOf(value);
  const { id, nebulaId, title } = thread;
  if (!isId(id) || !isId(nebulaId) || typeof title !== 'string') return null;
  return {
    id,
    nebulaId,
    parentMessageId: idOrNull(thread.parentMessageId),
    title: textOf(title, 120),
    tagIds: idsOf(thread.tagIds, 10),
    authorId: idOrNull(thread.authorId),
    replyCount: countOf(thread.replyCount),
    createdAt: textOf(thread.createdAt, 40),
    lastMessageAt: textOf(thread.lastMessageAt, 40),
    closed: thread.closed === true,
    pinned: thread.pinned === true,
    answerMessageId: idOrNull(thread.answerMessageId),
    preview: textOrNull(thread.preview, 200),
    recentIds: idsOf(thread.recentIds, 3),
    following: false,
    unread: 0,
  };
}
