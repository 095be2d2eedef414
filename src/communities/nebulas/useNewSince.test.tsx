import { act, renderHook } from '@testing-library/react-native';
import type { Nebula } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { setChatMessages } from '@/core/stores/messages';
import { useNewSince } from './useNewSince';

test('nobody is offered the way to what is new once they were there, however long they stay', async () => {
  jest.useFakeTimers();
  const list = ['09:00', '10:00', '10:01', '10:02'].map(
    (time) => ({ id: time, senderId: 'other', createdAt: `2030-05-01T${time}:00Z` }) as Message,
  );
  setChatMessages('chat', { list, begins: true });
  const nebula = {
    id: 'n',
    conversationId: 'chat',
    unreadCount: 3,
    lastReadAt: '2030-05-01T09:30:00Z',
  } as Nebula;
  const { result } = renderHook(() => useNewSince('cx', nebula));
  const readFrom = async (time: string) => {
    result.current.onTopmost({ id: time } as Message);
    await act(() => jest.advanceTimersByTimeAsync(30_000));
    return result.current.isReached;
  };
  expect(await readFrom('10:02')).toBe(false);
  expect(await readFrom('10:00')).toBe(true);
  expect(await readFrom('10:02')).toBe(true);
  expect(result.current.lineAt).toBe('10:00');
});
