import type { Message } from './records';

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
