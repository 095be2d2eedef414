/*
 * Plays an update through a faked foreground listener and a faked expo-updates: it is fetched in
 * front, held back while something runs or is being sent, and applied at the next leaving.
 */
import { checkForUpdateAsync, reloadAsync } from 'expo-updates';
import { keepRunning } from '@/core/keepRunning';
import { useOutbox } from '@/core/stores/outbox';
import { startUpdates } from './updates';

let move: (front: boolean) => void = () => {};

jest.mock('@/platform/foreground', () => ({
  inForeground: () => true,
  onForegroundChange: (listener: typeof move) => {
    move = listener;
  },
}));
jest.mock('expo-updates', () => ({
  isEnabled: true,
  checkForUpdateAsync: jest.fn(async () => ({ isAvailable: true })),
  fetchUpdateAsync: async () => ({ isNew: true }),
  reloadAsync: jest.fn(async () => {}),
}));

test('a fetched update waits until leaving the app loses nothing', async () => {
  jest.useFakeTimers();
  startUpdates();
  move(false);
  expect(reloadAsync).not.toHaveBeenCalled();
  move(true);
  // Coming to the front has begun the check. The timer's own one at 30 seconds finds the version
  // ready and returns, so the count stays at one.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(checkForUpdateAsync).toHaveBeenCalledTimes(1);

  const cameraClosed = keepRunning();
  move(false);
  cameraClosed();
  useOutbox.setState({ items: { 'local-1': {} as never } });
  move(false);
  expect(reloadAsync).not.toHaveBeenCalled();

  useOutbox.setState({ items: {} });
  move(false);
  expect(reloadAsync).toHaveBeenCalledTimes(1);
});
