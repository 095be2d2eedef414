import { api, threadsApi } from '../api';
import { sameSession } from '../late';
import type { Message } from '../records';
import { onSignOut } from '../session';
import { wait } from '../wait';
import { hasStayed } from './chats';
import { type ChatMessages, chatMessages, isLocal, mergeMessages, setChatMessages } from './messages';
import { tellReceived } from './onReceive';
import { rememberPeople } from './people';
import { currentConnection, findUnsure, forgetSequence, isNext, noteSequence } from './sequence';
import { useStore } from './store';

/** By thread: the nebula's chat, which carries its messages. */
const threads = new Map<string, string>();

/** By chat that was forgotten: the newest time. A page asked for before that comes too late. */
const forgotten = new Map<string, object>();

onSignOut(() => {
  threads.clear();
  forgotten.clear();
});

/** From now on, a thread's messages are loaded as those of a chat are, by its own id. */
export const rememberThread = (threadId: string, chatId: string) => threads.set(threadId, chatId);

/** The nebula's chat that carries a thread, as far as it's known. */
export const chatOfThread = (threadId: string): string | undefined => threads.get(threadId);

/** Not every copy of a reply tells in which thread it stands. */
export function withThread(message: Message): Message {
  if (message.threadId) return message;
  const isHeld = (threadId: string) => chatMessages(threadId).list.some(({ id }) => id === message.id);
  const found = [...threads].find(([id, chatId]) => chatId === message.conversationId && isHeld(id));
  return found ? { ...message, threadId: found[0] } : message;
}

/**
 * I'm no longer in these chats, or wasn't for a while, and heard nothing of them: what is held would lack what was written
 * meanwhile, and still tell what was deleted. Only what I'm sending stays.
 */
export function forgetHistory(chatIds: readonly string[]): void {
  const about = [
    ...chatIds,
    ...[...threads].flatMap(([id, chatId]) => (chatIds.includes(chatId) ? [id] : [])),
  ];
  for (const id of about) {
    const { [id]: chat, ...messages } = useStore.getState().messages;
    if (!chat) continue;
    forgotten.set(id, {});
    forgetSequence([id, ...chat.list.map((message) => message.id)]);
    useStore.setState({ messages });
    const echoes = chat.list.filter(isLocal);
    if (echoes.length > 0) setChatMessages(id, { list: echoes });
  }
}

useStore.subscribe(({ conversations }, { conversations: before }) => {
  if (conversations === before) return;
  const left = Object.keys(before).filter((id) => !hasStayed(before[id], conversations[id]));
  if (left.length === 0) return;
  const { messages } = useStore.getState();
  const shown = left.filter((id) => conversations[id] && messages[id]);
  forgetHistory(left);
  shown.forEach(loadLatest);
});

export function askForMessages(chatId: string, before?: string) {
  const home = threads.get(chatId);
  return home ? threadsApi.messages(home, chatId, before) : api.loadMessages(chatId, before);
}

const LOADING_WAIT_MS = 150;
/** So many messages before and after the topmost one in view are looked after as well. */
const AROUND = 50;

/**
 * Loads the newest page of a chat into what is held. True also when the chat is gone or closed to the user:
 * asking again would change nothing.
 */
export async function loadLatest(chatId: string): Promise<boolean> {
  if (chatMessages(chatId).loading) return true;
  const page = await loadPage(chatId);
  return page !== 'late' && (page.ok || page.error === 'not_found' || page.error === 'forbidden');
}

/** Waits for a load that is on its way, and then loads: that one may be too old, or fail, or bring older messages. */
export async function reloadLatest(chatId: string): Promise<boolean> {
  const current = sameSession();
  while (current() && chatMessages(chatId).loading) await wait(LOADING_WAIT_MS);
  return current() && loadLatest(chatId);
}

/** The message before which to load next: the oldest, and then those further on before which something may be missing. */
const nextOlder = (chat: ChatMessages) =>
  chat.begins ? findUnsure(chat) : chat.list.find((message) => !isLocal(message));

/** Loads the page before the oldest message held, or, when there is none, what was missed in between. */
export async function loadOlder(chatId: string): Promise<void> {
  const chat = chatMessages(chatId);
  if (chat.loading) return wait(LOADING_WAIT_MS);
  if (chat.hasMore && chat.list.length > 0) await loadPage(chatId, nextOlder(chat)?.id);
}

/** The chat on screen, the topmost message in view, and whether the newest one is in view too. */
let reading = { chatId: '', messageId: '', isAtEnd: () => true };

/** Somebody reads on from here. What may be missing there, or may have changed, is loaded now and after a lost connection. */
export function readFrom(chatId: string, messageId: string, isAtEnd: () => boolean): void {
  reading = { chatId, messageId, isAtEnd };
  loadAround(chatId);
}

const isRead = (chatId: string) => reading.chatId === chatId && useStore.getState().viewing === chatId;

function loadAround(chatId: string) {
  const chat = chatMessages(chatId);
  if (!isRead(chatId) || chat.loading) return;
  const at = chat.hasMore ? chat.list.findLastIndex(({ id }) => id === reading.messageId) : -1;
  const from = reading.isAtEnd() ? at : Math.max(0, at - AROUND);
  const unsure = at >= 0 && findUnsure(chat, from, at + AROUND);
  // What is older than the oldest one joins only when the reader comes to the top.
  if (unsure && unsure !== chat.list[0]) loadPage(chatId, unsure.id);
}

/**
 * Loads the page before a message, or the newest one, into what is held. The chat counts as loading until it's
 * written, or at once when there is none.
 */
async function loadPage(chatId: string, before?: string) {
  const current = sameSession();
  if (!current()) return 'late';
  const connection = currentConnection();
  const forgottenBefore = forgotten.get(chatId);
  setChatMessages(chatId, { loading: true });
  const result = await askForMessages(chatId, before);
  if (!current() || forgotten.get(chatId) !== forgottenBefore) return 'late';
  if (!result.ok) {
    setChatMessages(chatId, { loading: false });
    return result;
  }
  const { messages: page, hasMore, people = [] } = result.data;
  const messages = threads.has(chatId) ? page.map((message) => ({ ...message, threadId: chatId })) : page;
  rememberPeople(people);
  for (const message of messages) tellReceived(message);
  const held = chatMessages(chatId);
  const list = mergeMessages(held.list, messages);
  const placeOf = (id?: string) => list.findLastIndex((message) => message.id === id);
  const from = hasMore ? placeOf(messages[0]?.id) : 0;
  const shown = from < 0 ? [] : list.slice(from, placeOf(before ?? messages.at(-1)?.id) + 1);
  const sent = shown.filter((message) => !isLocal(message)).map(({ id }) => id);
  noteSequence([...sent, ...(before ? [] : [chatId])], connection);
  // A chat may have been empty until the connection was lost: then what came first is still to be loaded.
  const isOldest = list.find((message) => !isLocal(message))?.id === messages[0]?.id;
  const chat = {
    ...held,
    list,
    begins: !hasMore || (held.begins && !isOldest),
    loading: false,
    loaded: held.loaded || !before,
  };
  if (!before && hasMore) forgetBeforeGap(chatId, chat, messages[0]);
  setChatMessages(chatId, { ...chat, hasMore: findUnsure(chat) !== undefined });
  loadAround(chatId);
  return result;
}

/**
 * Where messages may be missing before the newest page, what is older goes, and is loaded again from that page on. But
 * not under the eyes of somebody who reads further back: the gap is filled as they come near.
 */
function forgetBeforeGap(chatId: string, chat: ChatMessages, first?: Message) {
  if (!first) return;
  const at = chat.list.findLastIndex(({ id }) => id === first.id);
  const before = chat.list.findLast((message, index) => index < at && !isLocal(message));
  if (!before || isNext(before, first) || (isRead(chatId) && !reading.isAtEnd())) return;
  chat.list = chat.list.filter((message) => isLocal(message) || message.createdAt >= first.createdAt);
  chat.begins = false;
}

/**
 * Pages back until the message is held, to jump to one that was quoted or found. False once there is nothing older, or
 * when a page doesn't come: then there may be `hasMore`. It goes on for as long as somebody waits for it.
 */
export async function loadUntil(
  chatId: string,
  messageId: string,
  isWanted: () => boolean = () => true,
): Promise<boolean> {
  const isHeld = () => chatMessages(chatId).list.some(({ id }) => id === messageId);
  const current = sameSession();
  while (current() && isWanted() && !isHeld()) {
    const chat = chatMessages(chatId);
    if (chat.loading) {
      await wait(LOADING_WAIT_MS);
      continue;
    }
    if (!chat.hasMore) return false;
    const page = await loadPage(chatId, nextOlder(chat)?.id);
    if (page === 'late' || !page.ok) return false;
    // The server says that there is more, and has nothing: it would be asked for ever.
    if (page.data.messages.length === 0) return false;
  }
  return current() && isHeld();
}
