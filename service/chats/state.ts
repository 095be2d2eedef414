import type { Attachment, GifItem, Message } from '@/core/records';
import type { StoredGame, Thread } from '@/rules';
import { newId } from '../server/ids';
import type { Picture } from '../server/pictures';
import { stamp } from '../server/time';

type Membership = {
  joinedAt: string;
  readAt: string;
  pinnedAt: string | null;
  closedAt: string | null;
  mutedUntil: string | null;
  groupPosition: number | null;
};

export type Scheduled = {
  id: string;
  senderId: string;
  body: string;
  sendAt: string;
  replyToId: string | null;
  failed: string | null;
};

export type Upload = {
  attachment: Attachment;
  conversationId: string;
  ownerId: string;
  type: string;
  bytes: Uint8Array;
  sent: boolean;
};

/** A trail or a signal in a nebula's chat. Its messages stand here, and not among those of the chat. */
export type StoredThread = Omit<
  Thread,
  'replyCount' | 'lastMessageAt' | 'preview' | 'recentIds' | 'following' | 'unread'
> & {
  messages: Message[];
  /** Up to when each has read it. */
  readAt: Map<string, string>;
  followers: Set<string>;
};

export type Chat = {
  id: string;
  kind: 'dm' | 'group' | 'nebula';
  /** Whose nebula it is. */
  constellationId: string | null;
  name: string | null;
  createdBy: string;
  createdAt: string;
  photo: Picture | null;
  members: Map<string, Membership>;
  /** Oldest first; no two share a `createdAt`. */
  messages: Message[];
  threads: Map<string, StoredThread>;
  /** Message ids, newest pin first. */
  pins: string[];
  scheduled: Scheduled[];
  /** Message ids by sender and client id, so that a repeated post finds the first one. */
  posted: Map<string, string>;
};

/** Those in threads among them. */
export const everyMessage = ({ messages, threads }: Chat): Message[] =>
  threads.size === 0 ? messages : [messages, ...[...threads.values()].map((one) => one.messages)].flat();

type StoredSticker = Picture & { ownerId: string; width: number; height: number };

export const newChats = () => ({
  chats: new Map<string, Chat>(),
  uploads: new Map<string, Upload>(),
  /** Messages that fade once everybody has read them. */
  lanterns: new Map<Message, Chat>(),
  /** By message id, with what players mustn't see yet; messages carry the public form. */
  games: new Map<string, StoredGame>(),
  stickers: new Map<string, StoredSticker>(),
  gifs: [] as GifItem[],
});

export function newChat(
  about: Pick<Chat, 'kind' | 'createdBy'> & Partial<Omit<Chat, 'members'>>,
  memberIds: string[],
): Chat {
  const createdAt = about.createdAt ?? stamp();
  return {
    id: newId(),
    constellationId: null,
    name: null,
    createdAt,
    photo: null,
    messages: [],
    threads: new Map(),
    pins: [],
    scheduled: [],
    posted: new Map(),
    ...about,
    members: new Map(memberIds.map((id) => [id, newMembership(createdAt)])),
  };
}

export const newMembership = (joinedAt = stamp()): Membership => ({
  joinedAt,
  readAt: joinedAt,
  pinnedAt: null,
  closedAt: null,
  mutedUntil: null,
  groupPosition: null,
});
