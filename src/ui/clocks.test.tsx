import { act, renderHook } from '@testing-library/react-native';
import { useListNow } from './clocks';

jest.useFakeTimers();

test('who stops typing is gone with the next tick, and then the clock rests', () => {
  const typing = { chat: { theo: Date.now() + 6000 } };
  let draws = 0;
  const { result, rerender } = renderHook(() => {
    draws += 1;
    return useListNow(typing);
  });
  act(() => jest.advanceTimersByTime(6500));
  // Something else changes, such as the last message.
  rerender({});
  act(() => jest.advanceTimersByTime(1500));
  expect(result.current).toBeGreaterThan(typing.chat.theo);
  draws = 0;
  act(() => jest.advanceTimersByTime(50_000));
  expect(draws).toBe(0);
});
