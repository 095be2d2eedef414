/*
 * Draws the chat's screen without a server and changes the stores under it, to check that it
 * follows. Unsent words live in the writing store, not in the composer, so they outlast its
 * removal. Time is faked, which lets a day pass at once.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setConversations } from '@/core/stores/chats';
import { setChatMessages } from '@/core/stores/messages';
import { changeWriting, writingIn } from '@/core/stores/writing';
import { answerChoice, useOverlayStack } from '@/ui/overlays';
import { chat, message } from '../../test/records';
import { ChatScreen } from './ChatScreen';

// The calls to the server that stay unanswered would be waited for.
jest.useFakeTimers();
// There's no navigator around the screen here, so the question whether it's in front needs a ready
// answer.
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
  // The composer was taken away and drawn anew; the words came back from the store.
  expect(screen.getByLabelText('Message Theo')).toHaveDisplayValue('Half a word');
});

test('words that can’t be sent any more are deleted as a failed message is, and files stay', async () => {
  const tray = [{ key: 'a', uri: 'a', name: 'a.txt', kind: 'file' as const, size: 5, error: 'Refused.' }];
  const poll = { question: 'When?', choices: ['Now'], multi: false };
  act(() => {
    setConversations([chat({ canMessage: false })]);
    changeWriting('chat', (now) => ({ ...now, text: 'Half a word', poll, tray }));
  });
  render(<ChatScreen id="chat" />);
  fireEvent.press(screen.getByLabelText('Delete unsent text'));
  const [sheet] = useOverlayStack.getState().stack;
  expect(sheet).toMatchObject({ items: [{ label: 'Delete it' }] });
  // Answers the sheet as a tap on its only item would. The awaited `act` lets what follows the
  // answer finish before the screen is looked at.
  await act(async () => sheet?.kind === 'sheet' && answerChoice(sheet, 'discard'));
  expect(screen.queryByText(/^Not sent/)).toBeNull();
  expect(writingIn('chat').tray).toEqual(tray);
});

test('a chat that stays open overnight no longer calls yesterday today', () => {
  // The list, which never learns its size here.
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  // Half a minute before midnight in local time, as the text names no zone. The minute that passes
  // below ends at 00:00:30 on the next day, with no new message to cause a redraw.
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
