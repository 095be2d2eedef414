/*
 * Drives the notification screen with a fake fetch and a hand-filled store, to check how a pending
 * change, a newer record and a refusal combine. The record is put in place before rendering, and a
 * PUT stays open until refuse is called, which lets the test slip an outside change in between.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ConstellationDetail, ConstellationNotifications } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellationDetails';
import { person } from '../../test/records';
import { NotificationSettings } from './NotificationSettings';

/**
 * Without an argument the record has no notifications, so the screen must fall back to its
 * defaults.
 */
const hold = (notifications?: Partial<ConstellationNotifications>) =>
  act(() =>
    putDetail({
      ...{ id: 'garden', name: 'Garden', members: [], nebulas: [], roles: [] },
      me: { owner: false, rank: 0, permissions: [], notify: 'all', notifications },
    } as unknown as ConstellationDetail),
  );

test('one switch is saved at a time, and a refused one puts back only itself', async () => {
  const sent: unknown[] = [];
  let refuse = () => {};
  globalThis.fetch = (_, { method, body } = {}) =>
    new Promise((answer) => {
      // Other requests stay pending for good and aren't recorded.
      if (method !== 'PUT') return;
      sent.push(JSON.parse(String(body)));
      refuse = () => answer(new Response(JSON.stringify({ message: 'Not now.' }), { status: 403 }));
    });
  useSession.setState({ status: 'signedIn', token: 't', user: { ...person('me', 'Me'), restricted: false } });
  hold();
  render(<NotificationSettings cid="garden" />);
  const isOn = (name: RegExp) => screen.getByRole('switch', { name }).props.accessibilityState?.checked;
  const all = () => [/@everyone/, /role mentions/, /signals I follow/, /^Mute/].map(isOn);
  expect(all()).toEqual([false, false, true, false]);

  fireEvent.press(screen.getByRole('switch', { name: /@everyone/ }));
  // Pressed while the first save is still open, so it is dropped: the switch stays off.
  fireEvent.press(screen.getByRole('switch', { name: /role mentions/ }));
  await waitFor(() => expect(all()).toEqual([true, false, true, false]));
  // Changed on another device meanwhile.
  const mutedUntil = new Date(Date.now() + 3_600_000).toISOString();
  hold({ mutedUntil, ignoreEveryone: false, ignoreRoles: false, followAlerts: false });
  // The pending change still lies over the newer record, whose other fields show through.
  expect(all()).toEqual([true, false, false, true]);
  await act(async () => refuse());
  await waitFor(() => expect(all()).toEqual([false, false, false, true]));
  expect(sent).toEqual([{ ignoreEveryone: true }]);
});
