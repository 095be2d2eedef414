import { newMessage } from '@/core/newMessage';
import type { Message } from '@/core/records';

/** A message that Theo sent at ten o'clock, except for what a test says of it. */
export const message = (about: Partial<Message> = {}): Message =>
  newMessage({
    id: 'm',
    conversationId: 'chat',
    senderId: 'theo',
    createdAt: '2030-05-01T10:00:00.000Z',
    ...about,
  });
