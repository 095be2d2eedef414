/*
 * Shapes stored chats and messages into what clients get. A conversation is built for one viewer,
 * so the same chat gives different counts, partner and member list to each. The other helpers
 * serve messages: one gathers the ids whose people must travel along, one makes the short copy
 * that stands in a reply.
 */
import type { Conversation, Message, ReplyPreview } from '@/core/records';
import { cutText } from '@/rules';
import type { Account } from '../people/state';
import { peopleOf, personOf } from '../people/views';
import type { Service } from '../server/frame';
import { canWrite, partnerOf, sharesReading } from './access';
import { unreadIn } from './reading';
import type { Chat } from './state';

/**
 * Messages in threads don't move this, as they aren't in `chat.messages`.
 */
export const activityAt = (chat: Chat) => chat.messages.at(-1)?.createdAt ?? chat.createdAt;

export function conversationOf(service: Service, chat: Chat, me: Account): Conversation {
  // Missing for somebody outside the chat: their own settings then come out as null and `joinedAt`
  // as undefined.
  const membership = chat.members.get(me.id);
  const partner = partnerOf(service, chat, me);
  const lastMessage = chat.messages.at(-1) ?? null;
  const reader = sharesReading(service, chat, me);
  // A nebula goes out as 'group'. `members` leaves the viewer out but `memberCount` doesn't: with
  // five in the chat, four ids are looked up and the count says 5.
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
    partnerReadAt: (reader && chat.members.get(reader.id)?.readAt) ?? null,
    photoVersion: chat.photo?.version ?? null,
  };
}

/** Everybody whom these messages name: senders, reactions, event lines, mentions and quoted people. */
export function namedIn(messages: Message[]) {
  const ids = new Set<string>();
  for (const { senderId, replyTo, reactions, mentions, event, poll } of messages) {
    ids.add(senderId);
    if (replyTo) ids.add(replyTo.senderId);
    for (const id of mentions) ids.add(id);
    for (const reaction of reactions) for (const id of reaction.userIds) ids.add(id);
    for (const option of poll?.options ?? []) for (const id of option.votes) ids.add(id);
    // Only some events carry a list of people, so the field is tested for first.
    if (event && 'userIds' in event) for (const id of event.userIds) ids.add(id);
    if (event?.type === 'removed') ids.add(event.userId);
  }
  return ids;
}

/**
 * A copy, not a link to the message: later changes don't reach it, which is why `erase` blanks
 * quotes itself. Only the first attachment is described; for three pictures, `count` says 3.
 */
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
