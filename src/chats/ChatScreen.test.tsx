import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setConversations } from '@/core/stores/chats';
import { setChatMessages } from '@/core/stores/messages';
import { chat, message } from '../../test/records';
import { ChatScreen } from './ChatScreen';

// The calls to the server that stay unanswered would be waited for.
jest.useFakeTimers();
jest.mock('expo-router', () => ({ ...jest.requireActual('expo-router'), useIsFocused: () => true }));

test('draws a chat on a phone, stands in for one that isn’t there, and keeps words while I may not write', () => {
  render(<ChatScreen id="chat" />);
  expect(screen.getByText('Opening the chat…')).toBeOnTheScreen();
  act(() => setConversations([chat()]));
  expect(screen.getByText('Theo Marchetti')).toBeOnTheScreen();
  fireEvent.changeText(screen.getByLabelText('Message Theo'), 'Half a word');
  act(() => setConversations([chat({ canMessage: false })]));
  expect(screen.getByText("You can only message Theo while you're friends.")).toBeOnTheScreen();
  expect(screen.getByText('Not sent: Half a word')).toBeOnTheScreen();
  expect(screen.getByText('Copy')).toBeOnTheScreen();
  act(() => setConversations([chat()]));
  expect(screen.getByLabelText('Message Theo')).toHaveDisplayValue('Half a word');
});

test('a chat that stays open overnight no longer calls yesterday today', () => {
  // The list, which never learns its size here.
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  jest.setSystemTime(new Date('2030-05-01T23:59:30'));
  const written = message({ id: 'a', body: 'Good night', createdAt: new Date().toISOString() });
  act(() => {
    setConversations([chat()]);
    setChatMessages('chat', { list: [written], loaded: true, hasMore: true });
  });
  render(<ChatScreen id="chat" />);
  expect(screen.getByText('Today')).toBeOnTheScreen();
  act(() => jest.advanceTimersByTime(60_000));
  expect(screen.getByText('Yesterday')).toBeOnTheScreen();
});
