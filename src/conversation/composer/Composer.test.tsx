/*
 * Drives the composer as its user does, by typing, selecting, pressing and holding, and checks the
 * field, the buttons and what the handlers are given. What is being written lives in a store under
 * the chat's id, not in the component, so the tests also change it from outside with a reply, an
 * edit, a lantern or files. Each test begins with `write`, which empties that store first.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { Text } from 'react-native';
import type { Person } from '@/core/records';
import { setChatMessages } from '@/core/stores/messages';
import { changeWriting, setLantern, startEdit, startReply, useWriting } from '@/core/stores/writing';
import { useOverlayStack } from '@/ui/overlays';
import { message } from '../../../test/records';
import { Composer } from './Composer';

// The composer asks whether its screen is in front before it listens for keys. No navigation is
// mounted here to answer that.
jest.mock('expo-router', () => ({ useIsFocused: () => true }));

const person = (username: string, displayName: string): Person => ({
  id: username,
  username,
  displayName,
  avatarVersion: null,
});
const people = [person('theodora.marchetti', 'Theo'), person('kofi', 'Kofi'), person('lena', 'Lena T')];
const handlers = { onSend: jest.fn(), onSendLater: jest.fn() };

/**
 * The store is replaced before the render, or text and files of an earlier call would be in the
 * new field. The caret follows the text, since typing comes first. As the mocks are cleared as
 * well, a test that calls this again counts only what was sent since.
 */
function write(text: string, props: Partial<ComponentProps<typeof Composer>> = {}, caret = text.length) {
  jest.clearAllMocks();
  act(() => useWriting.setState({}, true));
  render(
    <Composer chatId="chat" placeholder="Message" people={people} mentionable {...handlers} {...props} />,
  );
  fireEvent.changeText(field(), text);
  select(caret, caret);
}

const field = () => screen.getByLabelText('Message');
const value = () => field().props.value;
const button = (name: string) => screen.getByRole('button', { name });
const select = (start: number, end: number) =>
  fireEvent(field(), 'selectionChange', { nativeEvent: { selection: { start, end } } });

test.each([
  ['at the caret, with what follows left alone', 'Hi (@t and you', 6, 'Hi (@theodora.marchetti  and you'],
  ['not when the text would become too long', `${'a'.repeat(3990)} @t`, 3993, `${'a'.repeat(3990)} @t`],
])('a mention is put in %s', (_, text, caret, expected) => {
  write(text, {}, caret);
  fireEvent.press(button('Mention Theo'));
  expect(value()).toBe(expected);
});

test.each([
  ['after a letter', 'me@t', {}],
  ['in a direct chat', '@t', { mentionable: false }],
])('nobody is suggested %s', (_, text, props) => {
  write(text, props);
  expect(screen.queryByLabelText('People to mention')).toBeNull();
});

// The counts come from the props: three people make "All 3", and the one online id makes "1
// online". People are listed in another order than they were passed in.
test('roles and everyone come before people, and commands while nothing else is typed', () => {
  const role = {
    id: 'r',
    name: 'Top crew',
    kind: 'custom' as const,
    mentionable: true,
    color: '#fff',
    count: 1,
  };
  const command = { name: 'roll', description: 'Throws a die', bot: { displayName: 'Dice' } };
  write('@', {
    groups: { roles: [role], myRoleIds: [], canEveryone: true, onlineIds: ['kofi'] },
    commands: [command],
  });
  expect(screen.getAllByLabelText(/^Mention/).map((row) => row.props.accessibilityLabel)).toEqual([
    'Mention @everyone, All 3 here',
    'Mention @here, 1 online',
    'Mention @Top crew, 1 person',
    'Mention Kofi',
    'Mention Lena T',
    'Mention Theo',
  ]);
  // A capital letter still finds `roll`. The space put in after the command ends the suggesting.
  fireEvent.changeText(field(), '/R');
  fireEvent.press(button('/roll: Throws a die'));
  expect(value()).toBe('/roll ');
  expect(screen.queryByLabelText('Commands')).toBeNull();
});

test('marks go around the selection, and the buttons leave with it', () => {
  write('so very good');
  // The formatting buttons are drawn only while the field has the focus.
  fireEvent(field(), 'focus');
  // These are the bounds of "very". Two asterisks before it move them from 3 and 7 to 5 and 9, so
  // the same word stays selected.
  select(3, 7);
  fireEvent.press(button('Bold'));
  expect(value()).toBe('so **very** good');
  expect(field().props.selection).toEqual({ start: 5, end: 9 });
  select(9, 9);
  expect(screen.queryByLabelText('Formatting')).toBeNull();
  expect(field().props.selection).toBeUndefined();
});

test('hands over the trimmed text, or none with attachments waiting, and nothing else', () => {
  write('  Hello \n');
  fireEvent.press(button('Send'));
  expect(handlers.onSend).toHaveBeenLastCalledWith('Hello');

  // Spaces alone trim to nothing: the button is there, as no record button could take its place,
  // but pressing it neither sends nor clears the field.
  write('   ');
  fireEvent.press(button('Send'));
  expect(handlers.onSend).not.toHaveBeenCalled();
  expect(value()).toBe('   ');

  write('', { recordButton: <Text>Record</Text> });
  expect(screen.queryByLabelText('Send')).toBeNull();
  const tray = [{ key: 'u', uri: 'a.jpg', name: 'a.jpg', kind: 'image' as const, size: 1 }];
  // A file that can be sent is enough by itself, so the send button comes back and hands over an
  // empty text.
  act(() => changeWriting('chat', (now) => ({ ...now, tray })));
  fireEvent.press(button('Send'));
  expect(handlers.onSend).toHaveBeenLastCalledWith('');

  // The tray went with the reset in `write`, so only spaces are left and the record button keeps
  // its place.
  write('   ', { recordButton: <Text>Record</Text> });
  expect(screen.queryByLabelText('Send')).toBeNull();
});

test('holding the button sends text later, says of a lantern that it can’t wait, and does nothing to an edit', () => {
  write('Tomorrow');
  fireEvent(button('Send'), 'longPress');
  expect(handlers.onSendLater).toHaveBeenCalledWith('Tomorrow');
  expect(value()).toBe('Tomorrow');
  // What was refused goes along with no message.
  const refused = {
    key: 'u',
    uri: 'a',
    name: 'a',
    kind: 'file' as const,
    size: 0,
    error: 'That file is empty.',
  };
  // A refused file doesn't count as one to send, so it doesn't stop the text from waiting: the
  // second call comes through.
  act(() => changeWriting('chat', (now) => ({ ...now, tray: [refused] })));
  fireEvent(button('Send'), 'longPress');
  expect(handlers.onSendLater).toHaveBeenCalledTimes(2);
  // From here the count stays at two: holding leads to the refusal instead of the handler.
  act(() => setLantern('chat', true));
  fireEvent(button('Send'), 'longPress');
  expect(handlers.onSendLater).toHaveBeenCalledTimes(2);
  expect(useOverlayStack.getState().stack).toMatchObject([
    { options: { message: 'A lantern can only be sent now.' } },
  ]);
  // While editing, the button is given nothing to do when held, and so has no hint that speaks of
  // it.
  act(() => startEdit('chat', message({ body: 'Before' })));
  expect(button('Save edit').props.accessibilityHint).toBeUndefined();
});

test('cancelling an edit gives back what it set aside, cancelling a reply keeps what was typed', () => {
  write('Unfinished');
  act(() => startEdit('chat', message({ body: 'Before' })));
  fireEvent.changeText(field(), 'After');
  fireEvent.press(button('Cancel editing'));
  expect(value()).toBe('Unfinished');
  const video = { durationMs: 9000, width: 320, height: 180 };
  const clip = { id: 'clip', kind: 'video', name: 'IMG_0012.mp4', size: 1, video };
  // With no body to quote, the banner names the kind of attachment.
  act(() => startReply('chat', message({ body: '', attachments: [clip] })));
  expect(screen.getByText('Video')).toBeTruthy();
  fireEvent.press(button('Cancel reply'));
  expect(value()).toBe('Unfinished');
  expect(screen.queryByText(/^Replying/)).toBeNull();
});

test('what is answered and deleted meanwhile can no longer be read above the field', () => {
  const asked = message({ body: 'Our secret' });
  write('Yes');
  act(() => startReply('chat', asked));
  expect(screen.getByText('Our secret')).toBeOnTheScreen();
  // The reply was started with the message as it was, body included. The deletion reaches only the
  // chat's list, so the banner has to go by that.
  act(() => setChatMessages('chat', { list: [{ ...asked, body: '', deleted: true }] }));
  expect(screen.queryByText('Our secret')).toBeNull();
  expect(value()).toBe('Yes');
});
