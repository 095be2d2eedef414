import {
  attachmentSummary,
  compareTimes,
  eventText,
  foldSpace,
  goneText,
  isClosed,
  shortBody,
  typingText,
} from '@/rules';
import { firstNameOf } from '../format';
import type { Call, Conversation, Message, Person } from '../records';
import { isMutedNow } from '../serverTime';
import type { OutboxItem } from './outbox';

type NameOf = (userId: string) => string;

export type ChatPreview = {
  text: string;
  /** A call that somebody else made and I missed. */
  missed: boolean;
  /** Nothing but a photo. */
  photo: boolean;
};

export const makeNameOf =
  (people: Record<string, Person>): NameOf =>
  (userId) => {
    const person = people[userId];
    return person ? firstNameOf(person) : 'Someone';
  };

const plainPreview = (text: string): ChatPreview => ({ text, missed: false, photo: false });

export function messagePreview(
  message: Message,
  { kind }: Pick<Conversation, 'kind'>,
  meId: string,
  nameOf: NameOf,
): ChatPreview {
  const { event, senderId, deleted, body, attachments } = message;
  const isMine = senderId === meId;
  if (event) {
    const missed = event.type === 'call' && event.status === 'missed' && !isMine;
    return { text: eventText(event, senderId, meId, nameOf), missed, photo: false };
  }
  if (deleted) return plainPreview(goneText(message));
  const text = foldSpace(shortBody(body));
  const from = isMine ? 'You: ' : kind === 'group' ? `${nameOf(senderId)}: ` : '';
  return {
    text: from + (text || attachmentSummary(attachments)),
    missed: false,
    photo: !text && attachments.some((attachment) => attachment.kind === 'image'),
  };
}

export function previewOf(chat: Conversation, meId: string, nameOf: NameOf): ChatPreview {
  if (chat.lastMessage) return messagePreview(chat.lastMessage, chat, meId, nameOf);
  return plainPreview(chat.kind === 'group' ? `${chat.memberCount} members` : 'Say hi!');
}

/** Tells of a message that waits for the user: nobody else would, as of one that was sent while declining a call. */
export function unsentLine({ id }: Pick<Conversation, 'id'>, outbox: Record<string, OutboxItem>): string {
  const unsent = Object.values(outbox).find(
    ({ conversationId, status }) => conversationId === id && status === 'failed',
  );
  return unsent ? `Not sent${unsent.body && `: ${foldSpace(shortBody(unsent.body))}`}` : '';
}

/** `marks` says until when each person counts as typing. */
export function typingLine(
  { kind }: Pick<Conversation, 'kind'>,
  marks: Record<string, number> | undefined,
  nameOf: NameOf,
  now: number,
): string {
  const typing = Object.entries(marks ?? {}).filter(([, until]) => until > now);
  if (typing.length === 0) return '';
  return kind === 'dm' ? 'typing…' : typingText(typing.map(([userId]) => nameOf(userId)));
}

export function callLine(
  call: Call | null | undefined,
  meId: string,
): { text: string; joined: boolean } | null {
  if (call?.status !== 'ongoing' && call?.status !== 'ringing') return null;
  const { members } = call;
  const joined = members.filter(({ state }) => state === 'joined');
  return {
    text: members.length > 2 ? `In call · ${joined.length} of ${members.length}` : 'In call',
    joined: joined.some(({ userId }) => userId === meId),
  };
}

export function chatSections(chats: readonly Conversation[]): {
  pinned: Conversation[];
  chats: Conversation[];
} {
  return {
    pinned: chats
      .filter((chat) => chat.pinnedAt)
      .sort((a, b) => compareTimes(a.pinnedAt ?? '', b.pinnedAt ?? '')),
    chats: chats
      .filter((chat) => !chat.pinnedAt && !isClosed(chat))
      .sort((a, b) => compareTimes(b.activityAt, a.activityAt)),
  };
}

/** Of a muted chat only the messages that mention me count. */
export const unreadTotal = (chats: readonly Conversation[]): number =>
  chats.reduce((sum, chat) => sum + (isMutedNow(chat) ? (chat.mentionCount ?? 0) : chat.unreadCount), 0);

/** Pin times that put the pinned chats into the order of `ids`, from the earliest that they have now. */
export function pinTimesFor(ids: readonly string[], chats: readonly Conversation[]): Record<string, string> {
  const pinned = chats.flatMap(({ id, pinnedAt }) =>
    pinnedAt && ids.includes(id) ? [Date.parse(pinnedAt)] : [],
  );
  if (pinned.length === 0) return {};
  const first = Math.min(...pinned);
  return Object.fromEntries(ids.map((id, index) => [id, new Date(first + index).toISOString()]));
}

/** The chat that has just risen to the top of the list, or null. */
export function bumpedToTop(
  before: readonly string[] | null | undefined,
  now: readonly string[],
): string | null {
  const [top] = now;
  if (!before || !top || now.length < 2) return null;
  return before.indexOf(top) > 0 ? top : null;
}
