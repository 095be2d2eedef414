/*
 * Puts one pinned chat with two unread messages into the store and looks for its row by the label
 * that a screen reader would say.
 */
import { render, screen } from '@testing-library/react-native';
import { setConversations } from '@/core/stores/chats';
import { chat } from '../../test/records';
import { ChatsTab } from './ChatsTab';

// No navigator is there to tell of focus, so the effect is left out.
jest.mock('expo-router', () => ({ ...jest.requireActual('expo-router'), useFocusEffect: () => {} }));

test('draws the chats on a phone', async () => {
  setConversations([chat({ pinnedAt: '2030-01-01T00:00:00.000Z', unreadCount: 2 })]);
  render(<ChatsTab />);
  expect(await screen.findByRole('button', { name: 'Theo Marchetti, 2 unread, Say hi!' })).toBeOnTheScreen();
});
