import { onForegroundChange } from '@/platform/foreground';
import { readText, removeText, textNames, writeText } from '@/platform/keptTexts';
import { isObject } from '@/rules';
import { once } from '../once';
import type { Message } from '../records';
import { useSession } from '../session';
import { chatOfThread, rememberThread } from './history';
import { chatMessages } from './messages';
import { type OutboxItem, sendAgain, useOutbox } from './outbox';
import { returnEdit, useWriting, type Writing } from './writing';

const PAUSE_MS = 500;
const MOST = 300;

type Kept = { at: number } & (
  | {
      chatId: string;
      writing: Writing;
      /** Of a thread: the chat that carries it. */
      within?: string;
    }
  | { localId: string; item: OutboxItem; echo: Message }
);

/** Whose words are kept: nobody's when the sign-in isn't. */
let owner: string | null = null;

/** Each chat and message has a text of its own, so that two tabs of a browser leave each other's alone. */
const nameOf = (id: string) => `${owner}.${id}`;

/** Nothing here is worth a crash: a full or broken storage costs what would have been kept. */
function attempt<T>(work: () => T): T | undefined {
  try {
    return work();
  } catch {
    return undefined;
  }
}

function keep(id: string, kept: Kept | undefined) {
  attempt(() => (kept ? writeText(nameOf(id), JSON.stringify(kept)) : removeText(nameOf(id))));
}

/** Chats in which something was written since it was kept. */
const changed = new Set<string>();

function keepWriting() {
  for (const chatId of changed) {
    const writing = useWriting.getState()[chatId];
    keep(chatId, writing && { at: Date.now(), chatId, writing, within: chatOfThread(chatId) });
  }
  changed.clear();
}

let pause: ReturnType<typeof setTimeout> | undefined;

function noteWriting(now: Record<string, Writing>, before: Record<string, Writing>) {
  if (!owner) return;
  for (const chatId of Object.keys({ ...before, ...now })) {
    if (now[chatId] === before[chatId]) continue;
    changed.add(chatId);
    // Sent, it's kept as a message by now, and mustn't come back as a draft as well.
    if (!now[chatId]?.text) setTimeout(keepWriting);
  }
  clearTimeout(pause);
  pause = setTimeout(keepWriting, PAUSE_MS);
}

type Items = Record<string, OutboxItem>;

function keepMessages(now: Items, before: Items) {
  if (!owner || now === before) return;
  for (const localId of Object.keys({ ...before, ...now })) {
    const item = now[localId];
    if (item?.status === before[localId]?.status) continue;
    const echo = item && chatMessages(item.conversationId).list.find(({ id }) => id === localId);
    keep(localId, echo && { at: Date.now(), localId, item, echo });
  }
}

function follow() {
  const { user, isKept } = useSession.getState();
  const next = isKept && user ? user.id : null;
  if (next === owner) return;
  const last = owner;
  owner = next;
  changed.clear();
  attempt(() => {
    // A sign-out leaves nothing, and whoever is signed in to stay finds nothing of anybody else.
    for (const name of textNames()) {
      if (next ? !name.startsWith(`${next}.`) : name.startsWith(`${last}.`)) removeText(name);
    }
  });
  if (next) restore();
}

function restore() {
  const names = attempt(textNames) ?? [];
  const all = names
    .flatMap((name) => {
      const kept = attempt(() => JSON.parse(readText(name) ?? ''));
      return isObject(kept) && typeof kept.at === 'number' ? [{ name, kept: kept as Kept }] : [];
    })
    .sort((a, b) => b.kept.at - a.kept.at);
  for (const { name } of all.splice(MOST)) attempt(() => removeText(name));
  for (const { kept } of all.sort((a, b) => (a.name < b.name ? -1 : 1))) {
    if ('writing' in kept) {
      if (kept.within) rememberThread(kept.chatId, kept.within);
      const { saving = [], ...writing } = kept.writing;
      useWriting.setState({ [kept.chatId]: writing });
      for (const { editing, text } of saving) returnEdit(kept.chatId, editing, text);
    } else sendAgain(kept.localId, kept.item, kept.echo);
  }
}

/**
 * Unsent messages and half-written texts outlive the app: they are kept in its own files, and are there again at the
 * next start.
 */
export const keepWords = once(() => {
  useWriting.subscribe(noteWriting);
  useOutbox.subscribe(({ items }, before) => keepMessages(items, before.items));
  onForegroundChange((front) => {
    if (!front) keepWriting();
  });
  useSession.subscribe(follow);
  follow();
});
