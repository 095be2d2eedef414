/*
 * Checks when a chat counts as read: only while it's open with nothing over it. Each test puts a
 * conversation with one unread message into the real store, then changes what covers the chat and
 * compares the unread count, mostly along with `seesChat`. The server and the foreground state are
 * replaced, while stores, layers and hooks are the app's own.
 */
import { act, render, renderHook } from '@testing-library/react-native';
import { seesChat } from '@/core/sight';
import { setConversations } from '@/core/stores/chats';
import { useStore } from '@/core/stores/store';
import { chat } from '../../test/records';
import { useNight } from './flight/flight';
import { Layer, LayerRoot, useCoversHere } from './layers';
import { useReading } from './useReading';

// The app is always in the foreground here, so only focus and covers can decide whether the chat
// is seen.
jest.mock('@/platform/foreground', () => ({ inForeground: () => true, onForegroundChange: () => () => {} }));
jest.mock('@/core/api', () => ({ markRead: async () => ({ ok: true }) }));

/**
 * Draws nothing; it's there to run the hook at a place in the tree, such as inside a Layer.
 */
const Chat = () => {
  useReading('c', true);
  return null;
};

test('what comes to a chat that was left open by day is unread until one is back from the night side', async () => {
  const unread = () => useStore.getState().conversations.c?.unreadCount;
  // Sets the count to 1 anew each time, so a 0 afterwards means that the chat was read since.
  const arrive = () => act(() => setConversations([chat({ id: 'c', unreadCount: 1 })]));
  const { rerender } = renderHook(({ focused }: { focused: boolean }) => useReading('c', focused), {
    initialProps: { focused: true },
  });
  await arrive();
  expect(unread()).toBe(0);
  await act(() => useNight.setState({ phase: 'night' }));
  // Focus goes after the phase has changed, and comes back below before the phase is "home" again.
  // The count is checked only once both are back.
  rerender({ focused: false });
  await arrive();
  expect(unread()).toBe(1);
  rerender({ focused: true });
  await act(() => useNight.setState({ phase: 'home' }));
  expect(unread()).toBe(0);
});

test('what comes behind a sheet, a call or the search is unread until that has gone', async () => {
  const unread = () => useStore.getState().conversations.c?.unreadCount;
  const { rerender } = renderHook((hidden: boolean) => useReading('c', true, hidden), {
    initialProps: false,
  });
  // The root, the sheet and the hook are separate trees, so the cover can't reach the hook through
  // React context.
  render(<LayerRoot>{null}</LayerRoot>);
  const sheet = render(
    <Layer level="dialogs" modal>
      {null}
    </Layer>,
  );
  await act(() => setConversations([chat({ id: 'c', unreadCount: 1 })]));
  expect([unread(), seesChat('c')]).toEqual([1, false]);
  // The second cover comes before the first one goes, so there's no moment between them in which
  // the chat would be read.
  await act(() => rerender(true));
  await act(() => sheet.unmount());
  expect([unread(), seesChat('c')]).toEqual([1, false]);
  // With both covers gone, the message that waited is read without a new one arriving: 1 becomes
  // 0.
  await act(() => rerender(false));
  expect([unread(), seesChat('c')]).toEqual([0, true]);
});

test('what comes beneath a dock, which is no layer, is unread until that has gone', async () => {
  const unread = () => useStore.getState().conversations.c?.unreadCount;
  // Stands for the dock: it reports a cover from a tree without any Layer, until it's rendered
  // with false.
  const { rerender } = renderHook((isOpen: boolean) => useCoversHere(isOpen), { initialProps: true });
  render(<Chat />);
  await act(() => setConversations([chat({ id: 'c', unreadCount: 1 })]));
  expect([unread(), seesChat('c')]).toEqual([1, false]);
  await act(() => rerender(false));
  expect([unread(), seesChat('c')]).toEqual([0, true]);
});

test('a chat that itself lies over the screens is read there, but not behind a sheet of its own', async () => {
  const unread = () => useStore.getState().conversations.c?.unreadCount;
  const arrive = () => act(() => setConversations([chat({ id: 'c', unreadCount: 1 })]));
  render(<LayerRoot>{null}</LayerRoot>);
  render(
    <Layer level="dialogs" modal>
      <Chat />
    </Layer>,
  );
  await arrive();
  expect([unread(), seesChat('c')]).toEqual([0, true]);
  // Same level as the chat's own layer, but mounted later, so it lies over the chat. The count was
  // 0 before, and the next arrival stays at 1.
  render(
    <Layer level="dialogs" modal>
      {null}
    </Layer>,
  );
  await arrive();
  expect([unread(), seesChat('c')]).toEqual([1, false]);
});
