/*
 * Checks that Covered holds store updates back from its children while another screen is in front,
 * and that the newest value is drawn on return. The mocked focus hook and the navigation state
 * both read `mockInFront`, so setting it and drawing anew is how the test moves between screens.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { setConversations } from '@/core/stores/chats';
import { useStore } from '@/core/stores/store';
import { chat } from '../../test/records';
import { Covered } from './Covered';

/**
 * Jest lets a mock's factory use an outer variable only if its name begins with "mock".
 */
let mockInFront = 'chats';
jest.mock('expo-router', () => ({ useIsFocused: () => mockInFront === 'chats' }));

let drawn = 0;
function Unread() {
  drawn++;
  return <Text>{useStore((s) => s.conversations.c?.unreadCount)} unread</Text>;
}

test('beneath another screen nothing is drawn for what changes, and all of it is there on the way back', async () => {
  const routes = ['chats', 'chat'].map((name) => ({ key: name, name }));
  const getState = () => ({ index: routes.findIndex(({ name }) => name === mockInFront), routes });
  const screens = () => (
    <Covered route={{ key: 'chats', name: 'chats' }} navigation={{ getState }}>
      <Unread />
    </Covered>
  );
  const arrive = (unreadCount: number) => act(() => setConversations([chat({ id: 'c', unreadCount })]));
  await arrive(1);
  const { rerender } = render(screens());
  await arrive(2);
  expect(screen.getByText('2 unread')).toBeTruthy();
  mockInFront = 'chat';
  rerender(screens());
  // Taken after the rerender, which may itself draw the child, so that only draws caused by the
  // two arrivals would count.
  const before = drawn;
  await arrive(3);
  await arrive(4);
  expect(drawn).toBe(before);
  mockInFront = 'chats';
  rerender(screens());
  expect(screen.getByText('4 unread')).toBeTruthy();
});
