import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setConversations } from '@/core/stores/chats';
import { chat } from '../../test/records';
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
  act(() => setConversations([chat()]));
  expect(screen.getByLabelText('Message Theo')).toHaveDisplayValue('Half a word');
});
