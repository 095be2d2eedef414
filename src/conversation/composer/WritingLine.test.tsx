/*
 * Checks the one-line field against the real writing and outbox stores: that it shares the chat's
 * unsent text, sends it once, and takes up an edit only on focus. Each test fills the stores,
 * renders the line and reads the field or the outbox.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useSession } from '@/core/session';
import { useOutbox } from '@/core/stores/outbox';
import { changeWriting, startEdit, writeText, writingIn } from '@/core/stores/writing';
import { message, person } from '../../../test/records';
import { WritingLine } from './WritingLine';

jest.useFakeTimers();
beforeAll(() => {
  // The request never settles, so a sent message gets no answer and stays in the outbox, where
  // `sent` finds it.
  jest.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
});

const field = () => screen.getByLabelText('Message');
const send = () => fireEvent.press(screen.getByLabelText('Send'));
const sent = () => Object.values(useOutbox.getState().items).map(({ body }) => body);

test('writes the chat’s own unsent text, and leaves its lines apart', () => {
  useSession.setState({ token: 'a', user: { ...person('me', 'Me') } as never });
  writeText('chat', 'One\ntwo');
  render(<WritingLine chatId="chat" label="Message" placeholder="" />);
  expect(field()).toHaveDisplayValue('One two');
  fireEvent.changeText(field(), 'One two three');
  expect(writingIn('chat').text).toBe('One two three');
  send();
  // The second press finds nothing left to send and must add nothing.
  send();
  expect(sent()).toEqual(['One two three']);
  expect(field()).toHaveDisplayValue('');
});

test('sends an edit that was begun in the chat as a message only after it was taken up', () => {
  // The tests share the stores, so the first one's message has to go.
  useOutbox.setState({ items: {} });
  writeText('chat', 'Half a word');
  startEdit('chat', message({ body: 'Old' }));
  render(<WritingLine chatId="chat" label="Message" placeholder="" />);
  send();
  expect(sent()).toEqual([]);
  fireEvent(field(), 'focus');
  expect(field()).toHaveDisplayValue('Half a word');
  // Begins an edit while the line is shown; the next focus puts its text before the words already
  // there.
  act(() => {
    startEdit('chat', message({ body: 'Old' }));
    changeWriting('chat', (now) => ({ ...now, text: 'New' }));
  });
  fireEvent(field(), 'focus');
  expect(field()).toHaveDisplayValue('New Half a word');
});
