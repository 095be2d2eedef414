/*
 * Tests the account screen and its list of devices with a fetch that takes the server's place.
 * Before each test that fetch fails and both stores are filled, so the address and the name on the
 * screen come from the stores. Each test then changes only what it is about: a flag in one store,
 * or a fetch that answers.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useSession } from '@/core/session';
import { useAccount } from '@/core/stores/account';
import { answerConfirm, useOverlayStack } from '@/ui/overlays';
import { Account } from './Account';
import { Devices } from './Devices';

const user = { id: 'm', username: 'maya', displayName: 'Maya', avatarVersion: null, restricted: false };
const account = {
  email: 'maya@example.com',
  pendingEmail: 'new@example.com',
  emailVerified: true,
  restricted: false,
  createdAt: '2025-05-04T12:00:00.000Z',
};

beforeEach(() => {
  // Being async, it rejects its promise instead of throwing at the call, as fetch does without a
  // connection.
  globalThis.fetch = async () => {
    throw new Error('offline');
  };
  useSession.setState({ status: 'signedIn', token: 't', user });
  // The pending address in it is why the first test finds "Cancel email change" in the place of
  // "Change email".
  useAccount.setState({ account });
});

test('without a connection the screen says what it knows, and one can still log out', async () => {
  render(<Account />);
  expect(await screen.findByText(/^Can't reach Quivel/)).toBeTruthy();
  expect(screen.getByText('maya@example.com · waiting for you to confirm new@example.com')).toBeTruthy();
  expect(screen.getByText('Cancel email change')).toBeTruthy();
  expect(screen.queryByText('Change email')).toBeNull();
  expect(screen.getByText('Log out')).toBeTruthy();
});

// Either flag has to be enough: each run sets one and leaves the other false.
test.each(['user', 'account'])('a family looks after the account when the %s says so', async (who) => {
  if (who === 'user') useSession.setState({ user: { ...user, restricted: true } });
  else useAccount.setState({ account: { ...account, restricted: true } });
  render(<Account />);
  expect(await screen.findByText(/^Your account is managed by your family/)).toBeTruthy();
  for (const hidden of ['Change email', 'Cancel email change', 'Delete account']) {
    expect(screen.queryByText(hidden)).toBeNull();
  }
  expect(screen.getByText('Change password')).toBeTruthy();
});

test('whoever has gone on hears that a device is still signed in', async () => {
  const sessions = [{ id: 'd', deviceName: 'Old phone', current: false, platform: 'android' }];
  let refuse = () => {};
  globalThis.fetch = (_, { method } = {}) =>
    new Promise((resolve) => {
      refuse = () => resolve(new Response('{}', { status: 500 }));
      // Only the list is answered at once. The request to sign out stays open until `refuse` is
      // called, so the screen can be gone before its answer comes.
      if (method === 'GET') resolve(new Response(JSON.stringify({ sessions }), { status: 200 }));
    });
  // The lowest overlay: at first the question, and after its answer the notice of the failure.
  const asked = () => useOverlayStack.getState().stack[0];
  render(<Devices />);
  fireEvent.press(await screen.findByRole('button', { name: 'Sign out Old phone' }));
  await act(async () => answerConfirm(asked() as Parameters<typeof answerConfirm>[0], true));
  screen.unmount();
  // Each pass refuses the request that is open by then, so one that follows the first refusal is
  // refused as well.
  await waitFor(() => {
    refuse();
    expect(asked()).toMatchObject({ options: { title: "Couldn't sign it out" } });
  });
});
