import { act, renderHook } from '@testing-library/react-native';
import type { Nebula } from '@/core/constellationRecords';
import { holdUnread } from '@/core/stores/markChatRead';
import { useNebulaChat } from './useNebulaChat';

const mockRead = jest.fn(async () => ({ ok: true }));
jest.mock('@/platform/foreground', () => ({ inForeground: () => true, onForegroundChange: () => () => {} }));
jest.mock('@/core/api', () => ({
  ...jest.requireActual('@/core/api'),
  api: { markRead: () => mockRead() },
}));
jest.mock('@/core/stores/useLatestMessages', () => ({ useLatestMessages() {} }));

test('marked unread, a nebula stays so for whoever never left it, and is read by whoever comes back', async () => {
  jest.useFakeTimers();
  const nebula = (unreadCount: number) =>
    ({ id: 'n', conversationId: 'chat', unreadCount, mentionCount: 0 }) as Nebula;
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const { rerender } = renderHook(
    ({ unread, visible }: { unread: number; visible: boolean }) =>
      useNebulaChat('cx', nebula(unread), visible),
    { initialProps: { unread: 0, visible: true } },
  );
  await act(() => holdUnread('chat', async () => true));
  rerender({ unread: 1, visible: true });
  await pass(10_000);
  expect(mockRead).not.toHaveBeenCalled();

  await act(() => holdUnread('chat', async () => true));
  rerender({ unread: 1, visible: false });
  rerender({ unread: 1, visible: true });
  await pass(10_000);
  expect(mockRead).toHaveBeenCalled();
});
