import type { Message } from '../records';
import { onSignOut } from '../session';
import { type ChatMessages, heldIn, isLocal } from './messages';
import { useStore } from './store';

/**
 * Which message stands right before which, as the server showed it, and in which connection that was. Held messages
 * outlive a lost connection, but nothing is heard of what is written or changed meanwhile. So where nothing is noted,
 * some may be missing; and where it was noted in an earlier connection, the one before may have changed.
 *
 * The end of a chat goes by the chat's id: what comes live follows the newest message only once that is known.
 */
const noted = new Map<string, { before: string; connection: number }>();
let connection = 0;

useStore.subscribe(({ connected }, before) => {
  if (connected && !before.connected) connection += 1;
});

onSignOut(() => noted.clear());

/** To be asked for before a page is. */
export const currentConnection = () => connection;

/** These follow each other, with nothing between. */
export function noteSequence(ids: string[], since = connection): void {
  for (let i = 1; i < ids.length; i++) {
    const [before, id] = [ids[i - 1], ids[i]];
    if (before && id && (noted.get(id)?.connection ?? -1) <= since)
      noted.set(id, { before, connection: since });
  }
}

/** Of these messages and ends of chats, nothing is certain any more. */
export function forgetSequence(ids: string[]): void {
  for (const id of ids) noted.delete(id);
}

/** A new message came live. */
export function noteLive(message: Message): void {
  const { id } = message;
  const chatId = heldIn(message);
  const end = noted.get(chatId);
  if (end?.connection !== connection || noted.get(id)?.connection === connection) return;
  noteSequence([end.before, id, chatId]);
}

/** Whether nothing is missing right before a message, as far as anybody ever saw. */
export function isNext(before: Message | undefined, { id }: Message): boolean {
  return before !== undefined && noted.get(id)?.before === before.id;
}

/** The newest message, of those in a part of the list, before which something may be missing or have changed. */
export function findUnsure({ list, begins }: ChatMessages, from = 0, to = list.length): Message | undefined {
  let next: Message | undefined;
  for (let i = Math.min(to, list.length) - 1; i >= from; i--) {
    const message = list[i];
    if (!message || isLocal(message)) continue;
    const known = next && noted.get(next.id);
    if (next && !(known?.before === message.id && known.connection === connection)) return next;
    next = message;
  }
  return from === 0 && !begins ? next : undefined;
}
