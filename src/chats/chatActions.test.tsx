/*
 * Checks that a newly pinned chat sorts behind an older pin while the device's clock runs three
 * hours behind the server's.
 */
import { noteServerTime } from '@/core/serverTime';
import { chatSections } from '@/core/stores/chatList';
import { useStore } from '@/core/stores/store';
import { chat } from '../../test/records';
import { setPinned } from './chatActions';

test('a chat that I pin comes after those that are pinned, also where the clock is behind', () => {
  const now = Date.now() + 3 * 3_600_000;
  noteServerTime(new Date(now).toUTCString());
  // Pinned a minute ago by the server's time, which is 2 hours 59 minutes ahead of the device's. A
  // pin stamped by the device would sort before it.
  const first = chat({ id: 'first', pinnedAt: new Date(now - 60_000).toISOString() });
  const second = chat({ id: 'second' });
  useStore.setState({ conversations: { second, first } });
  // Not awaited: the store has to show the pin before the server answers.
  setPinned(second, true);
  const { pinned } = chatSections(Object.values(useStore.getState().conversations));
  expect(pinned.map(({ id }) => id)).toEqual(['first', 'second']);
});
