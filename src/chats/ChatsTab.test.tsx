import { render, screen } from '@testing-library/react-native';
import type { Conversation, Person } from '@/core/records';
import { setConversations } from '@/core/stores/chats';
import { ChatsTab } from './ChatsTab';

const theo: Person = { id: 't', username: 'theo', displayName: 'Theo Marchetti', avatarVersion: null };
const chat = {
  id: 'c',
  kind: 'dm',
  partner: theo,
  members: [theo],
  pinnedAt: '2030-01-01T00:00:00.000Z',
  lastMessage: null,
  unreadCount: 2,
} as unknown as Conversation;

test('draws the chats on a phone', async () => {
  setConversations([chat]);
  render(<ChatsTab />);
  expect(await screen.findByRole('button', { name: 'Theo Marchetti, 2 unread, Say hi!' })).toBeOnTheScreen();
});
