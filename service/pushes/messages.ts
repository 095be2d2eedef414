import type { Message } from '@/core/records';
import { chatTitle, isMuted } from '@/rules';
import { counts } from '../chats/reading';
import type { Chat } from '../chats/state';
import { nebulaOfChat } from '../constellations/access';
import { alertsOf, textOfMessage } from '../constellations/nebulas';
import type { Account } from '../people/state';
import { peopleOf } from '../people/views';
import type { Service } from '../server/frame';
import { from, sendPush } from './push';

const LONGEST_TEXT = 200;

/** Whom a new message is told to on their phones: in a muted chat only those whom it names. */
function told(service: Service, chat: Chat, message: Message): string[] {
  if (!counts(message)) return [];
  if (chat.kind === 'nebula') return [...alertsOf(service, chat, message).keys()];
  return [...chat.members].flatMap(([id, membership]) =>
    id === message.senderId || (isMuted(membership, Date.now()) && !message.mentions.includes(id))
      ? []
      : [id],
  );
}

/** What a reader calls the chat; a direct one goes by the sender's name. */
export function titleOf(service: Service, chat: Chat, reader: Account) {
  if (chat.kind === 'dm') return null;
  if (chat.kind === 'nebula') return `#${nebulaOfChat(service.state, chat)?.nebula.name}`;
  const members = peopleOf(service, chat.members.keys(), reader).filter(({ id }) => id !== reader.id);
  return chatTitle({ kind: 'group', name: chat.name, partner: null, members });
}

function pathOf(service: Service, chat: Chat, threadId?: string) {
  const { cx, nebula } = nebulaOfChat(service.state, chat) ?? {};
  if (!cx || !nebula) return `/chat/${chat.id}`;
  return threadId
    ? `/constellations/${cx.id}/thread/${threadId}?nid=${nebula.id}`
    : `/constellations/${cx.id}/nebula/${nebula.id}`;
}

export function pushMessage(service: Service, chat: Chat, message: Message) {
  const sender = service.state.accounts.get(message.senderId);
  if (!sender) return;
  const thread = chat.threads.get(message.threadId ?? '');
  for (const id of told(service, chat, message)) {
    const reader = service.state.accounts.get(id);
    if (!reader) continue;
    const push = {
      type: 'message' as const,
      // Phones put together what belongs together by this id, and a thread is talk of its own.
      conversationId: thread?.id ?? chat.id,
      messageId: message.id,
      ...from('sender', sender, reader),
      title: thread ? `${thread.title} · ${titleOf(service, chat, reader)}` : titleOf(service, chat, reader),
      body: [...textOfMessage(message)].slice(0, LONGEST_TEXT).join(''),
      path: pathOf(service, chat, thread?.id),
      at: Date.parse(message.createdAt),
    };
    sendPush(service, reader, push, ({ preview }) => (preview === false ? { body: null } : {}));
  }
}

/** `of` is the chat or the thread. */
export const pushRead = (service: Service, of: { id: string }, me: Account, readAt: string) =>
  sendPush(service, me, { type: 'read', conversationId: of.id, at: Date.parse(readAt) });
