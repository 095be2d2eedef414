import type { Message, ReplyPreview } from './records';

type Begun = Pick<Message, 'id' | 'conversationId' | 'senderId' | 'createdAt'>;

/** A message in which nothing stands yet but what is said of it. */
export const newMessage = (about: Begun & Partial<Message>): Message => ({
  body: '',
  editedAt: null,
  deleted: false,
  replyTo: null,
  reactions: [],
  attachments: [],
  event: null,
  mentions: [],
  lantern: false,
  ...about,
});

/** How a message shows in those that answer it. */
export function replyPreview({ id, senderId, body, deleted, attachments }: Message): ReplyPreview {
  const [first] = attachments;
  const attachment = first
    ? {
        kind: first.kind,
        name: first.name,
        count: attachments.length,
        voice: Boolean(first.voice),
        ...(first.video && { video: true }),
      }
    : null;
  return { id, senderId, body, deleted, attachment };
}
