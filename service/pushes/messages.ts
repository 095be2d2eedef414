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
    id === message.senderId || (isMuted(membership) && !message.mentions.includes(id)) ? [] : [id],
  );
}

/** What a reader calls the chat; a direct one goes by the sender's name. */
export function titleOf(service: Service, chat: Chat, reader: Account) {
  if (chat.kind === 'dm') return null;
  if (chat.kind === 'nebula') return `#${nebulaOfChat(service.state, chat)?.nebula.name}`;
  const members = peopleOf(service, chat.members.keys(), reader).filter(({ id }) => id !== reader.id);
  return chatTitle({ kind: 'group', name: chat.name, partner: null, members });
}

function pathOf(service: Service, chat: Chat) {
  const place = nebulaOfChat(service.state, chat);
  return place ? `/constellations/${place.cx.id}/nebula/${place.nebula.id}` : `/chat/${chat.id}`;
}

export function pushMessage(service: Service, chat: Chat, message: Message) {
  const sender = service.state.accounts.get(message.senderId);
  if (!sender) return;
  for (const id of told(service, chat, message)) {
    const reader = service.state.accounts.get(id);
    if (!reader) continue;
    const push = {
      type: 'message' as const,
      conversationId: chat.id,
      messageId: message.id,
      ...from('sender', sender, reader),
      title: titleOf(service, chat, reader),
      body: [...textOfMessage(message)].slice(0, LONGEST_TEXT).join(''),
      path: pathOf(service, chat),
      at: Date.parse(message.createdAt),
    };
    sendPush(service, reader, push, ({ preview }) => (preview === false ? { body: null } : {}));
  }
}

export const pushRead = (service: Service, chat: Chat, me: Account, readAt: string) =>
  sendPush(service, me, { type: 'read', conversationId: chat.id, at: Date.parse(readAt) });
