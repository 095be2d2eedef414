import type { Message } from '@/core/records';

/** A message that Theo sent at ten o'clock, except for what a test says of it. */
export const message = (about: Partial<Message> = {}): Message => ({
  id: 'm',
  conversationId: 'chat',
  senderId: 'theo',
  body: '',
  createdAt: '2030-05-01T10:00:00.000Z',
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
