/*
 * Checks when a wait is told of and when that ends, by recording each change of the patience store
 * on fake timers. The last test needs real ones, since it blocks the thread.
 */
import { act, renderHook } from '@testing-library/react-native';
import { tellOfWait, untold, usePatience, useShownBusy } from './patience';
import type { SessionUser } from './records';
import { endSessionLocally, startSession } from './session';
import { wait } from './wait';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** When somebody was told to wait, and when no longer, in ms after the press. */
async function told(answerMs: number, begin = (call: () => void) => call()) {
  const pressedAt = Date.now();
  const times: number[] = [];
  const stop = usePatience.subscribe(() => times.push(Math.round((Date.now() - pressedAt) / 10) * 10));
  begin(() => tellOfWait(wait(answerMs)));
  // The extra 5000 ms let the notice run out its reading time after the answer.
  await act(() => jest.advanceTimersByTimeAsync(answerMs + 5000));
  stop();
  return times;
}

// Telling starts at 200 + 50 = 250 ms. An answer at 260 still leaves it standing until 250 + 600 =
// 850; one at 4000 is past that, so it ends at once.
test.each([
  ['nothing of a quick answer', 240, []],
  ['for long enough to be read', 260, [250, 850]],
  ['until a slow answer is there', 4000, [250, 4000]],
])('tells %s', async (_, answerMs, times) => {
  expect(await told(answerMs)).toEqual(times);
});

test('tells nothing of what shows by itself', async () => {
  expect(await told(4000, untold)).toEqual([]);
  const button = renderHook(useShownBusy, { initialProps: true });
  expect(await told(4000)).toEqual([]);
  button.rerender(false);
  expect(await told(4000)).toHaveLength(2);
});

test('a wait is over for whoever signs out, and tells the next one nothing', async () => {
  await startSession('token', {} as SessionUser, false);
  tellOfWait(wait(4000));
  await jest.advanceTimersByTimeAsync(300);
  expect(usePatience.getState().waiting).toBe(1);
  await endSessionLocally();
  expect(usePatience.getState().waiting).toBe(0);
  // The old wait still counts down when its answer comes at 4000 ms. The count stops at 0, or the
  // next wait would only bring it from -1 to 0. It has to pass before `told` subscribes, which
  // would record it.
  await jest.advanceTimersByTimeAsync(5000);
  expect(await told(4000)).toEqual([250, 4000]);
  expect(usePatience.getState().waiting).toBe(0);
});

test('tells nothing of an answer that came while the phone was busy', async () => {
  jest.useRealTimers();
  const seen = jest.fn();
  const stop = usePatience.subscribe(seen);
  tellOfWait(new Promise(setImmediate));
  const pressedAt = Date.now();
  // Holds the thread past the first 200 ms, so that timer is due before the answer could be
  // noticed. The second timer of 50 ms gives the answer its turn.
  while (Date.now() < pressedAt + 300);
  await wait(100);
  stop();
  expect(seen).not.toHaveBeenCalled();
});
