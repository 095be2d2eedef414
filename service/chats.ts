import { newMessage } from '@/core/newMessage';
import type { Conversation, EventLine, Message, Poll, ReplyPreview } from '@/core/records';
import { cutText, eventField, type EventLine as KnownEvent, legacyEventBody, mentionedNames } from '@/rules';
import { groupMentions, postProblem, tellActivity } from './constellations';
import { refuse, type Service } from './frame';
import { peopleOf, personOf } from './people';
import { type Account, type Chat, idOf, newChat, newId } from './state';
import { stamp } from './time';

/** The chat, when this person is in it. Others don't learn that it exists. */
export function chatOf({ state }: Service, id: string, me: Account) {
  const chat = state.chats.get(id);
  const membership = chat?.members.get(me.id);
  if (!chat || !membership) return refuse(404, "We couldn't find that chat.");
  return { chat, membership };
}

export function messageIn(chat: Chat, id: string): Message {
  return chat.messages.find((message) => message.id === id) ?? refuse(404, "We couldn't find that message.");
}

const partnerOf = ({ state }: Service, chat: Chat, me: Account) => {
  const id = [...chat.members.keys()].find((member) => member !== me.id);
  return chat.kind === 'dm' && id ? state.accounts.get(id) : undefined;
};

function writeProblem(service: Service, chat: Chat, me: Account) {
  if (chat.kind === 'nebula') return postProblem(service, chat, me);
  const partner = partnerOf(service, chat, me);
  return chat.kind === 'group' || (partner && me.friends.has(partner.id))
    ? null
    : "You can't send messages here.";
}

export const canWrite = (service: Service, chat: Chat, me: Account) => !writeProblem(service, chat, me);

export function mayWrite(service: Service, chat: Chat, me: Account) {
  const problem = writeProblem(service, chat, me);
  if (problem) refuse(403, problem);
}

/** Newer events stand in a field of their own. */
export const isEvent = (message: Message) =>
  !!message.event || Object.keys(message).some((field) => field.startsWith('eventLine'));

/** Whether a message is news to its readers: events aren't, but for a missed call. */
const counts = (message: Message) =>
  !isEvent(message) || (message.event?.type === 'call' && message.event.status === 'missed');

export function unreadIn(
  chat: Chat,
  me: Account,
  namesMe = (message: Message) => message.mentions.includes(me.id),
) {
  const readAt = chat.members.get(me.id)?.readAt ?? '';
  const unread: Message[] = [];
  for (let i = chat.messages.length - 1; i >= 0; i--) {
    const message = chat.messages[i];
    if (!message || message.createdAt <= readAt) break;
    if (message.senderId !== me.id && !message.deleted && counts(message)) unread.push(message);
  }
  return {
    unreadCount: unread.length,
    mentionCount: unread.filter(namesMe).length,
  };
}

export const activityAt = (chat: Chat) => chat.messages.at(-1)?.createdAt ?? chat.createdAt;

export function conversationOf(service: Service, chat: Chat, me: Account): Conversation {
  const membership = chat.members.get(me.id);
  const partner = partnerOf(service, chat, me);
  const lastMessage = chat.messages.at(-1) ?? null;
  const partnerReadAt =
    partner?.settings.readReceipts && me.settings.readReceipts
      ? (chat.members.get(partner.id)?.readAt ?? null)
      : null;
  return {
    id: chat.id,
    kind: chat.kind === 'dm' ? 'dm' : 'group',
    ...(partner && { partner: personOf(partner, me) }),
    name: chat.name,
    createdBy: chat.createdBy,
    joinedAt: membership?.joinedAt,
    members: peopleOf(
      service,
      [...chat.members.keys()].filter((id) => id !== me.id),
      me,
    ),
    memberCount: chat.members.size,
    canMessage: canWrite(service, chat, me),
    lastMessage,
    activityAt: activityAt(chat),
    ...unreadIn(chat, me),
    pinnedAt: membership?.pinnedAt ?? null,
    closedAt: membership?.closedAt ?? null,
    mutedUntil: membership?.mutedUntil ?? null,
    groupPosition: membership?.groupPosition ?? null,
    partnerReadAt,
    photoVersion: chat.photo?.version ?? null,
  };
}

export function directChat({ state }: Service, me: string, other: string): Chat {
  for (const chat of state.chats.values()) {
    if (chat.kind === 'dm' && chat.members.has(me) && chat.members.has(other)) return chat;
  }
  // Always the same for two people, so that an open chat's address outlives a restart.
  const id = idOf([me, other].sort().join(' '));
  const chat = newChat({ id, kind: 'dm', createdBy: me }, [me, other]);
  state.chats.set(chat.id, chat);
  return chat;
}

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

/** Everybody whom these messages name: senders, reactions, event lines, mentions and quoted people. */
export function namedIn(messages: Message[]) {
  const ids = new Set<string>();
  for (const { senderId, replyTo, reactions, mentions, event, poll } of messages) {
    ids.add(senderId);
    if (replyTo) ids.add(replyTo.senderId);
    for (const id of mentions) ids.add(id);
    for (const reaction of reactions) for (const id of reaction.userIds) ids.add(id);
    for (const option of poll?.options ?? []) for (const id of option.votes) ids.add(id);
    if (event && 'userIds' in event) for (const id of event.userIds) ids.add(id);
    if (event?.type === 'removed') ids.add(event.userId);
  }
  return ids;
}

export function previewOf(message: Message): ReplyPreview {
  const [first] = message.attachments;
  return {
    id: message.id,
    senderId: message.senderId,
    body: cutText(message.body, 200),
    deleted: message.deleted,
    attachment: first
      ? {
          kind: first.kind,
          name: first.name,
          count: message.attachments.length,
          voice: !!first.voice,
          video: !!first.video,
        }
      : null,
  };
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

const justAfter = (message: Message | undefined) => (message ? Date.parse(message.createdAt) + 1 : 0);

/** Puts a message at the end of a chat. `createdAt` always moves on: clients order and page by it. */
export function append(chat: Chat, about: Written): Message {
  const createdAt = stamp(Math.max(Date.now(), justAfter(chat.messages.at(-1))));
  const message = written(chat, { ...about, createdAt });
  chat.messages.push(message);
  const sender = chat.members.get(message.senderId);
  if (sender) sender.readAt = createdAt;
  return message;
}

/** Puts messages where their times say, and returns them. */
export function history(chat: Chat, about: Written[]): Message[] {
  const added = about.map((one) => written(chat, one));
  chat.messages = [...chat.messages, ...added].sort((a, b) => (a.createdAt < b.createdAt ? -1 : 1));
  chat.messages.forEach((message, i) => {
    const least = justAfter(chat.messages[i - 1]);
    if (Date.parse(message.createdAt) < least) message.createdAt = stamp(least);
  });
  return added;
}

/** Marks a chat read for somebody up to a message, which stays unread. */
export function readBefore(chat: Chat, userId: string, message: Message) {
  const membership = chat.members.get(userId);
  if (membership) membership.readAt = stamp(Date.parse(message.createdAt) - 1);
}

/** Marks a chat read for somebody but for the last so many messages of others. */
export function leaveUnread(chat: Chat, userId: string, number: number) {
  const membership = chat.members.get(userId);
  const others = chat.messages.filter((message) => message.senderId !== userId && counts(message));
  const first = number > 0 ? others.at(-number) : undefined;
  if (first) readBefore(chat, userId, first);
  else if (membership) membership.readAt = chat.messages.at(-1)?.createdAt ?? membership.readAt;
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
  if (chat.kind === 'nebula') tellActivity(service, chat, message, counts(message));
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

/** Leaves only the fact that there was a message, in quotes of it too. */
export function erase(service: Service, chat: Chat, message: Message) {
  for (const { replyTo } of chat.messages) {
    if (replyTo?.id === message.id) Object.assign(replyTo, { body: '', deleted: true, attachment: null });
  }
  for (const { id } of message.attachments) service.state.uploads.delete(id);
  for (const extra of ['gif', 'poll', 'game', 'linkPreview', 'sticker', 'buttons'] as const) {
    delete message[extra];
  }
  const bare = { body: '', deleted: true, attachments: [], reactions: [], mentions: [], replyTo: null };
  change(service, chat, message, bare);
  if (!chat.pins.includes(message.id)) return;
  chat.pins = chat.pins.filter((id) => id !== message.id);
  service.live.emit(chat.members.keys(), 'pins:changed', { conversationId: chat.id });
}

export const tellChats = ({ live }: Service, userIds: Iterable<string>) =>
  live.emit(userIds, 'conversations:changed');
