/*
 * Checks that a toast's time runs only in front, with the foreground faked by a flag that the test
 * flips.
 */
import { showToast, timeToast, useCall } from './useCall';

const mockApp = { inFront: false };
jest.mock('@/platform/foreground', () => ({ inForeground: () => mockApp.inFront }));

test('why a call ended stays until it could be read', () => {
  jest.useFakeTimers();
  const toast = () => useCall.getState().toast;
  showToast("Theo didn't pick up.");
  jest.advanceTimersByTime(60_000);
  mockApp.inFront = true;
  timeToast();
  // 3900 ms fall short of the 4000; 200 more pass them.
  jest.advanceTimersByTime(3900);
  expect(toast()).toBe("Theo didn't pick up.");
  jest.advanceTimersByTime(200);
  expect(toast()).toBeNull();
});
