import { compareTimes } from '@/rules';
import { heldWithoutDeleted, withoutDeleted } from '../deleted';
import { keepSame } from '../keepSame';
import { newMessage, replyPreview } from '../newMessage';
import type { Message } from '../records';
import { serverNow } from '../serverTime';
import { useSession } from '../session';
import { dropUnsaved, withUnsaved } from '../unsaved';
import { addSlice, store } from './slice';

export type ChatMessages = {
  /** Oldest first. */
  list: Message[];
  /** The server may have more: older ones, or some that were missed while the connection was lost. */
  hasMore: boolean;
  /** The oldest one held is the chat's very first. */
  begins?: boolean;
  loading: boolean;
  /** The newest page is there. */
  loaded: boolean;
};

export type MessagesState = {
  /** Only of chats and threads whose messages were loaded or sent from here, nebulas among them. */
  messages: Record<string, ChatMessages>;
};

addSlice<MessagesState>({ messages: {} });

/** Shared, because a selector that makes a new record each time redraws for ever. */
const notLoaded: ChatMessages = { list: [], hasMore: true, loading: false, loaded: false };

/** Stands in the list until the server's copy of the message takes its place. */
export const isLocal = ({ id }: Pick<Message, 'id'>) => id.startsWith('local-');

/** A thread's messages are held by themselves, under its own id: they aren't shown in the nebula's chat. */
export const heldIn = ({ threadId, conversationId }: Pick<Message, 'threadId' | 'conversationId'>) =>
  threadId ?? conversationId;

/** The time, but not before the newest message: what is known of the server's clock isn't that exact. */
export function nowAfter(newest: Message | null | undefined): string {
  const now = new Date(serverNow()).toISOString();
  return newest && newest.createdAt > now ? newest.createdAt : now;
}

export const chatMessages = (id: string): ChatMessages => store.getState().messages[id] ?? notLoaded;

/** In whichever chat it stands, if that was loaded. */
export function findMessage(id: string | undefined): Message | undefined {
  for (const { list } of Object.values(store.getState().messages)) {
    const found = list.find((message) => message.id === id);
    if (found) return found;
  }
}

let echoes = 0;

/** An echo of what I send, to be put at the end of its chat or thread. */
export const newEcho = (
  about: Pick<Message, 'conversationId' | 'body'> & Partial<Message>,
  replyTo?: Message | null,
): Message =>
  newMessage({
    id: `local-${Date.now()}-${String(echoes++).padStart(6, '0')}`,
    senderId: useSession.getState().user?.id ?? '',
    createdAt: nowAfter(chatMessages(heldIn(about)).list.at(-1)),
    replyTo: replyTo ? replyPreview(replyTo) : null,
    ...about,
  });

export function setChatMessages(id: string, patch: Partial<ChatMessages>): void {
  store.setState((state) => ({
    messages: { ...state.messages, [id]: { ...(state.messages[id] ?? notLoaded), ...patch } },
  }));
}

/** The server's copy of a message, as I have changed it. Of a deleted one, there is nothing left to change. */
export function withMyChanges(copy: Message): Message {
  const message = withoutDeleted(copy);
  if (!message.deleted) return withUnsaved(message.id, message);
  dropUnsaved(message.id);
  return message;
}

/** Replies on their way stay at a thread's end: the server will store them after whatever it has already. */
const isComing = (message: Message) => Boolean(message.threadId) && isLocal(message);

const inOrder = (a: Message, b: Message) =>
  Number(isComing(a)) - Number(isComing(b)) ||
  compareTimes(a.createdAt, b.createdAt) ||
  Number(isLocal(a)) - Number(isLocal(b));

/** Puts the server's copy in its place, or in that of the one held. Without a list for its chat, nothing. */
export function putMessage(copy: Message): void {
  const chat = store.getState().messages[heldIn(copy)];
  if (!chat) return;
  let { list } = chat;
  const message = withMyChanges(copy);
  // Most are newer than all that is held, which may be thousands.
  const newest = list.findLast((held) => !isLocal(held));
  const isNewest = compareTimes(message.createdAt, newest?.createdAt ?? '') > 0;
  if (!isNewest && list.some(({ id }) => id === message.id)) {
    list = list.map((held) => (held.id === message.id ? message : held));
  } else if (!isBeforeHistory(chat, message)) {
    let place = list.length;
    while (place > 0 && inOrder(list[place - 1] ?? message, message) > 0) place--;
    list = list.slice();
    list.splice(place, 0, message);
  }
  list = hideQuotes(list, [message]);
  if (list !== chat.list) setChatMessages(heldIn(message), { list });
}

/**
 * A message from the part of the history that isn't loaded yet. It must not stand in front of the list: older
 * pages are loaded from the oldest message on, so everything between the two would never come.
 */
function isBeforeHistory({ list, hasMore }: ChatMessages, message: Message): boolean {
  if (!hasMore || isLocal(message)) return false;
  const oldest = list.find((held) => !isLocal(held));
  return oldest !== undefined && message.createdAt < oldest.createdAt;
}

/** What was deleted can't be read in quotes either. */
function hideQuotes(list: Message[], changed: Message[]): Message[] {
  if (!changed.some((message) => message.deleted)) return list;
  const shown = list.map(heldWithoutDeleted);
  return shown.some((message, index) => message !== list[index]) ? shown : list;
}

/** A message was deleted that isn't held, or nobody knows where: what is held may quote it. */
export function hideQuotesOf(message: Message): void {
  const id = heldIn(message);
  const { list } = chatMessages(id);
  const shown = hideQuotes(list, [withoutDeleted(message)]);
  if (shown !== list) setChatMessages(id, { list: shown });
}

/** Lets echoes stand behind what the server has stored by then: their own messages can only come after that. */
export function putOff(chatId: string, ids: string[], until: string): void {
  if (ids.length === 0) return;
  const { list } = chatMessages(chatId);
  const isEarlier = ({ id, createdAt }: Message) => ids.includes(id) && compareTimes(createdAt, until) < 0;
  if (!list.some(isEarlier)) return;
  const later = list.map((held) => (isEarlier(held) ? { ...held, createdAt: until } : held));
  setChatMessages(chatId, { list: later.sort(inOrder) });
}

export function removeMessage(chatId: string, id: string): void {
  const list = store.getState().messages[chatId]?.list;
  if (list?.some((held) => held.id === id)) {
    setChatMessages(chatId, { list: list.filter((held) => held.id !== id) });
  }
}

/** What is held and what the server says, in order. What is older than the page stays as it is, however much it is. */
export function mergeMessages(held: Message[], copies: Message[]): Message[] {
  const page = copies.map(withMyChanges);
  const [first] = page;
  if (!first) return held;
  const isOlder = (one: Message) => !isComing(one) && compareTimes(one.createdAt, first.createdAt) < 0;
  const from = held.findLastIndex(isOlder) + 1;
  const byId = new Map(held.slice(from).map((message) => [message.id, message]));
  for (const message of page) byId.set(message.id, keepSame(byId.get(message.id), message));
  const newest = [...byId.values()].sort((a, b) => inOrder(a, b) || compareTimes(a.id, b.id));
  const isSame =
    newest.length === held.length - from && newest.every((message, at) => message === held[from + at]);
  return hideQuotes(isSame ? held : held.slice(0, from).concat(newest), page);
}
