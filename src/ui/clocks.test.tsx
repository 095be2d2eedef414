/*
 * Drives useListNow and useAfter with fake timers, so that minutes pass at once and the moment of
 * each tick can be checked.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { useAfter, useListNow } from './clocks';

jest.useFakeTimers();

test('who stops typing is gone with the next tick, and then the clock rests', () => {
  // Ends between the 4 s ticks: the tick at 4 s still finds him typing, and the one at 8 s is the
  // first to find him gone.
  const typing = { chat: { theo: Date.now() + 6000 } };
  let draws = 0;
  const { result, rerender } = renderHook(() => {
    draws += 1;
    return useListNow(typing);
  });
  act(() => jest.advanceTimersByTime(6500));
  // Something else changes, such as the last message.
  rerender({});
  // Now 8 s have passed in all. Had the redraw above restarted the interval, this tick would come
  // too late.
  act(() => jest.advanceTimersByTime(1500));
  expect(result.current).toBeGreaterThan(typing.chat.theo);
  draws = 0;
  // The interval is a minute long again, so 50 s pass without a draw.
  act(() => jest.advanceTimersByTime(50_000));
  expect(draws).toBe(0);
});

test('who typed and stopped while nobody looked isn’t shown', () => {
  const { result, rerender } = renderHook(useListNow, { initialProps: {} });
  act(() => jest.advanceTimersByTime(30_000));
  // Later than the time drawn at the start, though already over: this makes the hook tick at once.
  const typing = { chat: { theo: Date.now() - 1 } };
  rerender(typing);
  expect(result.current).toBeGreaterThan(typing.chat.theo);
});

test('what is said after a while waits for it in sight of its reader', () => {
  const place = jest.replaceProperty(AppState, 'currentState', 'background');
  const listen = jest.spyOn(AppState, 'addEventListener');
  const { result } = renderHook(() => useAfter(2500));
  act(() => jest.advanceTimersByTime(60_000));
  place.replaceValue('active');
  act(() => {
    for (const [, tell] of listen.mock.calls) tell('active');
  });
  // The 2500 ms count from the return to the front; the minute in the background adds nothing to
  // them.
  act(() => jest.advanceTimersByTime(2000));
  expect(result.current).toBe(false);
  act(() => jest.advanceTimersByTime(500));
  expect(result.current).toBe(true);
});
