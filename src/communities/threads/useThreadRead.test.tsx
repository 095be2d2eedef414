/*
 * Runs useThreadRead against the real stores, with a mocked read request and a foreground that the
 * test switches by hand. The steps build on each other: the calls are counted from the start of
 * the test, so each expected number includes those before it.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { SessionUser } from '@/core/records';
import { endSessionLocally, startSession } from '@/core/session';
import { putMessage, setChatMessages } from '@/core/stores/messages';
import { useStore } from '@/core/stores/store';
import { wait } from '@/core/wait';
import { message } from '../../../test/records';
import { useThreadRead } from './useThreadRead';

const mockRead = jest.fn(async () => ({ ok: true }));
// Jest lifts this above the imports, when `mockRead` isn't set yet. The arrow function looks it up
// only once it is called.
jest.mock('@/core/api', () => ({
  ...jest.requireActual('@/core/api'),
  threadsApi: { read: (...about: []) => mockRead(...about) },
}));

let mockFront = true;
const mockListeners = new Set<(front: boolean) => void>();
jest.mock('@/platform/foreground', () => ({
  inForeground: () => mockFront,
  onForegroundChange(listener: (front: boolean) => void) {
    mockListeners.add(listener);
    return () => mockListeners.delete(listener);
  },
}));

const settle = (change: () => unknown) =>
  act(async () => {
    change();
    await wait(5);
  });
/**
 * The id is also the last digit of the time, so it must be a single digit, and a higher one is
 * newer.
 */
const arrive = (id: string) =>
  putMessage(message({ id, threadId: 't', createdAt: `2030-01-01T00:00:0${id}` }));
const bringFront = (now: boolean) => {
  mockFront = now;
  for (const listener of [...mockListeners]) listener(now);
};

test('replies are read once somebody sees them, a burst of them at once', async () => {
  await startSession('token', { id: 'maya', username: 'maya' } as SessionUser, false);
  setChatMessages('t', { loaded: true });
  const { rerender } = renderHook(({ seen }: { seen: boolean }) => useThreadRead('c', 't', seen), {
    initialProps: { seen: false },
  });
  await settle(() => arrive('1'));
  expect(mockRead).not.toHaveBeenCalled();
  await settle(() => rerender({ seen: true }));
  expect(mockRead).toHaveBeenCalledTimes(1);

  await settle(() => bringFront(false));
  await settle(() => arrive('2'));
  expect(mockRead).toHaveBeenCalledTimes(1);
  await settle(() => bringFront(true));
  expect(mockRead).toHaveBeenCalledTimes(2);

  let answer = (_: { ok: boolean }) => {};
  // Keeps the third request open while 3 to 6 arrive. The three that come too late for it share
  // one more request after the answer, which makes four.
  mockRead.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  for (const id of ['3', '4', '5', '6']) await settle(() => arrive(id));
  expect(mockRead).toHaveBeenCalledTimes(3);
  await settle(() => answer({ ok: true }));
  expect(mockRead).toHaveBeenCalledTimes(4);

  // In a tunnel.
  mockRead.mockImplementationOnce(async () => ({ ok: false }));
  // The fifth request fails, so the change of `connected` sends a sixth. That one succeeds, and
  // the next change sends nothing.
  await settle(() => arrive('7'));
  await settle(() => useStore.setState({ connected: true }));
  expect(mockRead).toHaveBeenCalledTimes(6);
  await settle(() => useStore.setState({ connected: false }));
  expect(mockRead).toHaveBeenCalledTimes(6);
  await act(() => endSessionLocally());
});
