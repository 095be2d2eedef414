import { api } from '../api';
import { sameSession } from '../late';
import type { Message, MessagePage } from '../records';
import { onSignOut } from '../session';
import { wait } from '../wait';
import { chatMessages, isLocal, mergeMessages, setChatMessages, withMyChanges } from './messages';
import { tellReceived } from './onReceive';
import { rememberPeople } from './people';
import { useStore } from './store';

const LOADING_WAIT_MS = 150;
const MAX_PASSES = 40;

const oldestOf = (list: Message[]) => list.find((message) => !isLocal(message));

/**
 * By chat: until when no message is missing. Noted when the connection is lost, because what comes later, live or as
 * the answer to my own message, says nothing about what came between.
 */
const completeUntil = new Map<string, string>();
let losses = 0;

onSignOut(() => completeUntil.clear());

useStore.subscribe(({ connected, messages }, before) => {
  if (connected || !before.connected) return;
  losses += 1;
  for (const [chatId, { list }] of Object.entries(messages)) {
    if (!completeUntil.has(chatId)) noteComplete(chatId, list);
  }
});

function noteComplete(chatId: string, list: Message[]) {
  const newest = list.findLast((message) => !isLocal(message));
  if (newest) completeUntil.set(chatId, newest.createdAt);
}

/**
 * Loads the newest page of a chat into what is held. True also when the chat is gone or closed to the user:
 * asking again would change nothing.
 */
export async function loadLatest(chatId: string): Promise<boolean> {
  const before = chatMessages(chatId);
  if (before.loading) return true;
  const lossesBefore = losses;
  const isLive = useStore.getState().connected;
  const page = await loadPage(chatId);
  if (page === 'late') return false;
  if (!page.ok) return page.error === 'not_found' || page.error === 'forbidden';
  const { messages, hasMore } = page.data;
  const now = chatMessages(chatId);
  const isGap = hasMore && missesSome(now.list, messages, completeUntil.get(chatId));
  // What lies before a gap goes: the older pages are loaded from this page on, without a hole.
  const start = messages[0]?.createdAt ?? '';
  const held = isGap
    ? now.list.filter((message) => isLocal(message) || message.createdAt >= start)
    : now.list;
  setChatMessages(chatId, {
    list: mergeMessages(held, olderCopies(messages, before.list, now.list)),
    hasMore: isGap || !before.loaded ? hasMore : hasMore && now.hasMore,
    loading: false,
    loaded: true,
  });
  if (isLive && losses === lossesBefore) completeUntil.delete(chatId);
  else noteComplete(chatId, messages);
  return true;
}

/** Waits for a load that is on its way, and then loads: that one may be too old, or fail, or bring older messages. */
export async function reloadLatest(chatId: string): Promise<boolean> {
  const current = sameSession();
  while (current() && chatMessages(chatId).loading) await wait(LOADING_WAIT_MS);
  return current() && loadLatest(chatId);
}

/** Whether messages can be missing between the held ones and the start of the newest page. */
function missesSome(held: Message[], page: Message[], until?: string): boolean {
  const first = page[0];
  if (!first) return false;
  const isReached = until === undefined || first.createdAt <= until;
  if (isReached && held.some(({ id }) => id === first.id)) return false;
  return held.some((message) => !isLocal(message) && message.createdAt < first.createdAt);
}

/** Without the messages that changed live while the page was on its way: the page may hold them as they were. */
function olderCopies(page: Message[], before: Message[], now: Message[]): Message[] {
  const unchanged = new Set(before);
  const changed = new Set(now.filter((message) => !unchanged.has(message)).map(({ id }) => id));
  return page.filter(({ id }) => !changed.has(id));
}

export async function loadOlder(chatId: string): Promise<void> {
  const { list, loading, hasMore } = chatMessages(chatId);
  if (loading || !hasMore || list.length === 0) return;
  const oldest = oldestOf(list);
  if (!oldest) {
    await loadLatest(chatId);
    return;
  }
  const page = await loadPage(chatId, oldest.id);
  if (page === 'late' || !page.ok) return;
  setChatMessages(chatId, {
    list: mergeMessages(page.data.messages, chatMessages(chatId).list),
    hasMore: page.data.hasMore,
    loading: false,
  });
}

/** The chat counts as loading until its page is written, or at once when there is none. */
async function loadPage(chatId: string, before?: string) {
  const current = sameSession();
  if (!current()) return 'late';
  setChatMessages(chatId, { loading: true });
  const result = await api.loadMessages(chatId, before);
  // A chat that was removed meanwhile stays away.
  if (!current() || !useStore.getState().messages[chatId]) return 'late';
  if (!result.ok) {
    setChatMessages(chatId, { loading: false });
    return result;
  }
  takeIn(result.data);
  return { ...result, data: { ...result.data, messages: result.data.messages.map(withMyChanges) } };
}

function takeIn({ people, messages }: MessagePage) {
  rememberPeople(people);
  for (const message of messages) tellReceived(message);
}

/** Pages back until the message is held, to jump to one that was quoted or found. */
export async function loadUntil(chatId: string, messageId: string): Promise<boolean> {
  const isHeld = () => chatMessages(chatId).list.some(({ id }) => id === messageId);
  const current = sameSession();
  for (let pass = 0; pass < MAX_PASSES && current() && !isHeld(); pass++) {
    const { list, loading, hasMore } = chatMessages(chatId);
    if (loading) {
      await wait(LOADING_WAIT_MS);
    } else if (list.length === 0) {
      await loadLatest(chatId);
      if (chatMessages(chatId).list.length === 0) return false;
    } else {
      if (!hasMore) return false;
      await loadOlder(chatId);
      const now = chatMessages(chatId);
      if (now.list.length === list.length && !now.loading) return isHeld();
    }
  }
  return current() && isHeld();
}
