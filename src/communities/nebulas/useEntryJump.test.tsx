import { act, renderHook } from '@testing-library/react-native';
import { setChatMessages } from '@/core/stores/messages';
import { requestJump } from '../jump';
import { useEntryJump } from './useEntryJump';

test.each([
  ['opens at the message that led there', true, [['wanted']]],
  ['that was left before it was loaded opens where it ends the next time', false, []],
])('a nebula %s', async (about, stays, jumps) => {
  jest.useFakeTimers();
  const jumpTo = jest.fn();
  const enter = () => renderHook(() => useEntryJump({ id: 'n', conversationId: about }, true, jumpTo));
  requestJump('n', 'wanted');
  const { unmount } = enter();
  if (!stays) unmount();
  act(() => setChatMessages(about, { loaded: true }));
  if (!stays) enter();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(jumpTo.mock.calls).toEqual(jumps);
});
