import { newMessage } from '@/core/newMessage';
import type { EventLine, Message, Poll } from '@/core/records';
import {
  dayIn,
  eventField,
  type EventLine as KnownEvent,
  legacyEventBody,
  MESSAGE_MAX,
  mentionedNames,
} from '@/rules';
import { groupMentions, tellActivity } from '../constellations/nebulas';
import type { Account } from '../people/state';
import { peopleOf } from '../people/views';
import { pushMessage } from '../pushes/messages';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import { newId } from '../server/ids';
import { stamp } from '../server/time';
import { talkIn } from './access';
import { counts } from './reading';
import type { Chat } from './state';
import { namedIn } from './views';

function mentionsIn({ state }: Service, chat: Chat, body: string) {
  const names = mentionedNames(body);
  return [...chat.members.keys()].filter((id) =>
    names.includes(state.accounts.get(id)?.username.toLowerCase() ?? ''),
  );
}

/** The text of a poll's message, for clients that can't show polls. */
export const pollBody = ({ question, options }: Poll) =>
  [`📊 Poll: ${question}`, ...options.map(({ text }) => `• ${text}`)].join('\n');

/** Everybody whom a new text names, in the fields of its message. */
export const naming = (service: Service, chat: Chat, me: Account, body: string) => ({
  mentions: mentionsIn(service, chat, body),
  ...groupMentions(service, chat, me, body),
});

export function checkLength(body: string) {
  if (body.length > MESSAGE_MAX) refuse(400, `Messages can be at most ${MESSAGE_MAX} characters.`);
}

type Written = Pick<Message, 'senderId'> & Partial<Message>;

function written(chat: Chat, about: Written): Message {
  const message = newMessage({ id: newId(), conversationId: chat.id, createdAt: stamp(), ...about });
  const field = eventField(message.event);
  if (field === 'event') return message;
  // Older clients don't know this event: they show the text, newer ones read the event from its own field.
  return {
    ...message,
    event: null,
    body: legacyEventBody(message.event as KnownEvent) ?? '',
    [field]: message.event,
  };
}

export const justAfter = (message: Message | undefined) => (message ? Date.parse(message.createdAt) + 1 : 0);

/** Puts a message at the end of a chat. `createdAt` always moves on: clients order and page by it. */
export function append(chat: Chat, about: Written): Message {
  const { messages } = talkIn(chat, about.threadId);
  const createdAt = stamp(Math.max(Date.now(), justAfter(messages.at(-1))));
  const message = written(chat, { ...about, createdAt });
  messages.push(message);
  return message;
}

/** Puts messages where their times say, and returns them. */
export function history(chat: Chat, about: Written[], threadId?: string | null): Message[] {
  const talk = talkIn(chat, threadId);
  const added = about.map((one) => written(chat, { ...one, ...(threadId && { threadId }) }));
  talk.messages = [...talk.messages, ...added].sort((a, b) => (a.createdAt < b.createdAt ? -1 : 1));
  talk.messages.forEach((message, i) => {
    const least = justAfter(talk.messages[i - 1]);
    if (Date.parse(message.createdAt) < least) message.createdAt = stamp(least);
  });
  return added;
}

/** With it, both have written on this day: the glow between them has grown. */
function lightsGlow({ kind, messages }: Chat, message: Message): boolean {
  const lastOf = (isMine: boolean) =>
    messages.findLast((one) => one !== message && (one.senderId === message.senderId) === isMine);
  const isToday = (one?: Message) => !!one && dayIn(one.createdAt) === dayIn(message.createdAt);
  return kind === 'dm' && isToday(lastOf(false)) && !isToday(lastOf(true));
}

/** Puts a message at the end of a chat and tells everybody in it, the sender's own devices too. */
export function say(service: Service, chat: Chat, about: Written) {
  const message = append(chat, about);
  for (const id of chat.members.keys()) {
    const viewer = service.state.accounts.get(id);
    service.live.emit([id], 'message:new', {
      message,
      people: peopleOf(service, namedIn([message]), viewer),
      ...(chat.kind === 'nebula' && { nebula: true }),
    });
  }
  if (lightsGlow(chat, message)) service.live.emit(chat.members.keys(), 'social:changed');
  if (chat.kind === 'nebula') tellActivity(service, chat, message, counts(message));
  pushMessage(service, chat, message);
  return message;
}

export const note = (service: Service, chat: Chat, actor: Account, event: EventLine) =>
  say(service, chat, { senderId: actor.id, event });

/** Replaces a message by its new form and tells everybody in the chat. */
export function change(service: Service, chat: Chat, message: Message, patch: Partial<Message>) {
  Object.assign(message, patch);
  service.live.emit(chat.members.keys(), 'message:updated', { message });
  return message;
}

/** What a message carries beside its text, or says of whom it names. */
const EXTRAS = [
  'gif',
  'poll',
  'game',
  'linkPreview',
  'liveCard',
  'sticker',
  'buttons',
  'mentionEveryone',
  'mentionRoles',
] as const;

/** Leaves only the fact that there was a message, in quotes of it too. */
export function erase(service: Service, chat: Chat, message: Message) {
  for (const { replyTo } of talkIn(chat, message.threadId).messages) {
    if (replyTo?.id === message.id) Object.assign(replyTo, { body: '', deleted: true, attachment: null });
  }
  for (const { id } of message.attachments) service.state.uploads.delete(id);
  for (const extra of EXTRAS) delete message[extra];
  const bare = { body: '', deleted: true, attachments: [], reactions: [], mentions: [], replyTo: null };
  change(service, chat, message, bare);
  if (!chat.pins.includes(message.id)) return;
  chat.pins = chat.pins.filter((id) => id !== message.id);
  service.live.emit(chat.members.keys(), 'pins:changed', { conversationId: chat.id });
}

export const tellChats = ({ live }: Service, userIds: Iterable<string>) =>
  live.emit(userIds, 'conversations:changed');
