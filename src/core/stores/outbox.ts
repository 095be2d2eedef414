import { create } from 'zustand';
import { randomId } from '@/platform/randomId';
import { api } from '../api';
import { tap } from '../device/sounds';
import { untold } from '../patience';
import type { Attachment, Message } from '../records';
import { retrying } from '../retrying';
import { onSignOut, useSession } from '../session';
import { wait } from '../wait';
import {
  chatMessages,
  newEcho,
  nowAfter,
  putMessage,
  putOff,
  removeMessage,
  setChatMessages,
} from './messages';
import { onReceive, receiveMessage } from './receive';
import { replyKey } from './replies';
import { useStore } from './store';

/** A message on its way, kept under the id of the echo that stands for it in the chat. */
export type OutboxItem = {
  conversationId: string;
  body: string;
  replyToId?: string;
  attachmentIds: string[];
  lantern: boolean;
  status: 'sending' | 'failed';
  /** The same for every try, so that the server stores one message. */
  clientId: string;
  slow?: boolean;
  error?: string;
  /** It failed because no answer came: it goes out again with the connection. */
  offline?: boolean;
};

export const SLOW_AFTER_MS = 1500;
const CONFLICT_RETRY_MS = 2000;
const MAX_CONFLICT_RETRIES = 5;

export const useOutbox = create<{ items: Record<string, OutboxItem> }>()(() => ({ items: {} }));

onSignOut(() => useOutbox.setState({ items: {} }));

const itemOf = (localId: string): OutboxItem | undefined => useOutbox.getState().items[localId];

function patchItem(localId: string, patch: Partial<OutboxItem>) {
  useOutbox.setState(({ items }) => {
    const item = items[localId];
    return item ? { items: { ...items, [localId]: { ...item, ...patch } } } : { items };
  });
}

/** What it returns settles once the server has answered, or wasn't reached. */
export async function sendText(
  chatId: string,
  body: string,
  replyTo?: Message | null,
  attachments: Attachment[] = [],
  lantern = false,
  clientId = newClientId(),
): Promise<void> {
  if (!useSession.getState().user) return;
  const echo = newEcho({ conversationId: chatId, body, attachments, lantern }, replyTo);
  const localId = echo.id;
  setChatMessages(chatId, {});
  tap.light();
  putMessage(echo);
  const item: OutboxItem = {
    conversationId: chatId,
    body,
    replyToId: replyTo?.id,
    attachmentIds: attachments.map(({ id }) => id),
    lantern,
    status: 'sending',
    clientId,
  };
  useOutbox.setState(({ items }) => ({ items: { ...items, [localId]: item } }));
  await deliver(localId);
}

/** Takes up a message that the last run of the app left unsent. A refused one waits for the user. */
export function sendAgain(localId: string, item: OutboxItem, echo: Message): void {
  const { conversationId: chatId, status, offline } = item;
  const isRefused = status === 'failed' && !offline;
  setChatMessages(chatId, {});
  putMessage({ ...echo, createdAt: nowAfter(chatMessages(chatId).list.at(-1)) });
  const again: OutboxItem = isRefused ? item : { ...item, status: 'sending', slow: false, offline: false };
  useOutbox.setState(({ items }) => ({ items: { ...items, [localId]: again } }));
  if (!isRefused) deliver(localId);
}

export function newClientId(): string {
  try {
    return randomId();
  } catch {
    return `c${Date.now().toString(36)}${Math.random().toString(36).slice(2, 12)}`;
  }
}

/** How often the connection came back. */
let reconnects = 0;

async function deliver(localId: string): Promise<void> {
  const slow = setTimeout(() => patchItem(localId, { slow: true }), SLOW_AFTER_MS);
  const chatId = itemOf(localId)?.conversationId;
  // What broke off before it goes first.
  if (brokenOff().some((id) => id < localId && itemOf(id)?.conversationId === chatId)) await sendBrokenOff();
  await itsTurn(localId);
  await post(localId);
  clearTimeout(slow);
}

/** What no answer came to, oldest first. */
const brokenOff = () =>
  Object.entries(useOutbox.getState().items).flatMap(([localId, { status, offline }]) =>
    status === 'failed' && offline ? [localId] : [],
  );

/** Only once something else gets through: until then it can be deleted, and goes on saying that it isn't sent. */
async function sendBrokenOff(): Promise<void> {
  if ((await api.getMyStatus()).ok) brokenOff().forEach(retry);
  else lookForGap();
}

const retrySoon = retrying(sendBrokenOff);

/** A gap can be too short to end the connection: then nothing tells that it's over. */
const lookForGap = () => retrySoon(!useStore.getState().connected || brokenOff().length === 0);

/** A chat's messages go out one after another, so that they arrive in the order in which they were written. */
function itsTurn(localId: string): Promise<void> {
  const isNext = () => {
    const item = itemOf(localId);
    const first = Object.entries(useOutbox.getState().items).find(
      ([, { conversationId, status }]) => conversationId === item?.conversationId && status === 'sending',
    );
    return item?.status !== 'sending' || first?.[0] === localId;
  };
  return new Promise((resolve) => {
    const look = () => {
      if (!isNext()) return;
      stop();
      resolve();
    };
    const stop = useOutbox.subscribe(look);
    look();
  });
}

/** The item is looked up after every wait: discarded, signed out or already here, it needs no more work. */
async function post(localId: string): Promise<void> {
  let conflicts = 0;
  for (;;) {
    const item = itemOf(localId);
    if (item?.status !== 'sending') return;
    const reconnectsBefore = reconnects;
    const result = await untold(() => api.sendMessage(item.conversationId, item));
    if (!itemOf(localId)) return;
    if (result.ok) {
      drop(localId);
      receiveMessage(result.data);
      lookForGap();
      return;
    }
    if (result.error === 'conflict' && conflicts < MAX_CONFLICT_RETRIES) {
      // An earlier try is still in work on the server.
      conflicts += 1;
      patchItem(localId, { slow: true });
      await wait(CONFLICT_RETRY_MS);
      continue;
    }
    const offline = result.error === 'unreachable';
    // This try went out on the lost connection, and the new one is already there.
    if (offline && reconnects !== reconnectsBefore) continue;
    patchItem(localId, { status: 'failed', slow: false, error: result.message, offline });
    lookForGap();
    return;
  }
}

/** Takes the echo and its item away together. */
function drop(localId: string) {
  const item = itemOf(localId);
  if (!item) return;
  removeMessage(item.conversationId, localId);
  useOutbox.setState(({ items: { [localId]: _dropped, ...items } }) => ({ items }));
}

export const discard = drop;

export function retry(localId: string): void {
  if (itemOf(localId)?.status !== 'failed') return;
  patchItem(localId, { status: 'sending', error: undefined, slow: false, offline: false });
  deliver(localId);
}

onReceive(({ clientId, conversationId, createdAt }) => {
  // The server's copy can come before the answer to our own post: live, or with a page of the chat.
  for (const [localId, item] of Object.entries(useOutbox.getState().items)) {
    if (clientId && item.clientId === clientId) drop(localId);
  }
  const onTheirWay = Object.entries(useOutbox.getState().items).flatMap(([localId, item]) =>
    item.conversationId === conversationId && item.status === 'sending' ? [localId] : [],
  );
  putOff(conversationId, onTheirWay, createdAt);
});

useStore.subscribe(({ connected }, before) => {
  if (!connected || before.connected) return;
  reconnects += 1;
  brokenOff().forEach(retry);
});

/** The same for an echo and the message that takes its place, so that its row in the list stays. */
export const messageKey = (message: Message): string =>
  message.clientId ?? itemOf(message.id)?.clientId ?? replyKey(message.id);
