/*
 * Checks what a chat's row says in its second line and when it asks for messages ahead of time.
 * State goes straight into the stores while the row stays mounted, so the row's own subscriptions
 * have to pick up each change. The stores outlive a single test, which is why the second one
 * empties calls and typing before it draws.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { Call } from '@/core/records';
import { startSession } from '@/core/session';
import { setTyping } from '@/core/stores/chats';
import { type OutboxItem, useOutbox } from '@/core/stores/outbox';
import { useStore } from '@/core/stores/store';
import { chat, person } from '../../../test/records';
import { ChatRow } from './ChatRow';

const stateOf = (me: 'ringing' | 'joined') =>
  ({
    id: 'call',
    conversationId: 'chat',
    status: 'ongoing',
    members: [
      { userId: 'theo', state: 'joined' },
      { userId: 'maya', state: me },
      { userId: 'ines', state: 'ringing' },
    ],
  }) as Call;

test("a group's call stands before who is typing, and can be joined until I'm in it", async () => {
  await startSession('token', { ...person('maya', 'Maya Lind'), restricted: false }, false);
  const group = chat({ kind: 'group', name: 'Film club', partner: undefined, memberCount: 3 });
  // Five seconds ahead, so that the typing hasn't run out by the time the row is drawn.
  setTyping('chat', 'theo', Date.now() + 5000);
  render(<ChatRow chat={group} onPress={() => {}} onLongPress={() => {}} />);
  expect(screen.getByText('Someone is typing…')).toBeOnTheScreen();

  const join = () => screen.queryByRole('button', { name: 'Join the call in Film club' });
  expect(join()).toBeNull();
  act(() => useStore.setState({ calls: { chat: stateOf('ringing') } }));
  // Only theo has joined: the two who are still ringing don't count.
  expect(screen.getByText('In call · 1 of 3')).toBeOnTheScreen();
  expect(join()).toBeOnTheScreen();
  act(() => useStore.setState({ calls: { chat: stateOf('joined') } }));
  expect(join()).toBeNull();
});

test('a message that wasn’t sent shows until somebody deals with it, also when the chat has gone on', () => {
  const row = <ChatRow chat={chat({})} onPress={() => {}} onLongPress={() => {}} />;
  // The line break in the body has to come out as a space, since the row has one line for it.
  const unsent = { conversationId: 'chat', body: 'On my\nway!', status: 'failed' } as OutboxItem;
  useStore.setState({ calls: {}, typing: {} });
  // A failed message of another chat mustn't show up in this one.
  useOutbox.setState({ items: { other: { ...unsent, conversationId: 'another' } } });
  render(row);
  expect(screen.queryByText(/^Not sent/)).toBeNull();
  act(() => useOutbox.setState({ items: { echo: unsent } }));
  expect(screen.getByText('Not sent: On my way!')).toBeOnTheScreen();
  act(() => useOutbox.setState({ items: { echo: { ...unsent, status: 'sending' } } }));
  expect(screen.queryByText(/^Not sent/)).toBeNull();
});

test("a chat's messages are asked for as a finger rests on it, and not as one scrolls the list", () => {
  jest.useFakeTimers();
  // The promise never settles, so no answer can change the stores; only the number of requests
  // matters.
  const fetching = jest.spyOn(globalThis, 'fetch').mockImplementation(() => new Promise(() => {}));
  render(<ChatRow chat={chat({})} onPress={() => {}} onLongPress={() => {}} />);
  const row = screen.getByRole('button');
  fireEvent(row, 'pressIn');
  fireEvent(row, 'touchCancel');
  // Ten times the wait that is enough below, so a request that the cancelled touch had left
  // waiting would have shown.
  jest.advanceTimersByTime(1000);
  expect(fetching).not.toHaveBeenCalled();
  fireEvent(row, 'pressIn');
  jest.advanceTimersByTime(100);
  expect(fetching).toHaveBeenCalledTimes(1);
  fetching.mockRestore();
  jest.useRealTimers();
});
