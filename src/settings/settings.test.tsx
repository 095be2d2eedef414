/*
 * Renders the settings list and the notification page with stores filled by hand. The tests change
 * a store while the page is open and check that it follows, and that switches which can't take
 * effect leave their store alone.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { useSession } from '@/core/session';
import { useAccount } from '@/core/stores/account';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { usePrivacy } from '@/core/stores/privacy';
import { NotificationSettings } from './NotificationSettings';
import { Settings } from './Settings';

/**
 * Not restricted here, but restricted in `account` below: the first test needs the two to
 * disagree.
 */
const user = { id: 'p', username: 'pip', displayName: 'Pip', avatarVersion: null, restricted: false };
const account = {
  email: 'pip@example.com',
  pendingEmail: null,
  emailVerified: true,
  restricted: true,
  createdAt: '2025-05-04T12:00:00.000Z',
};

test('a child has no friend link, though only the account says that it is one', async () => {
  useSession.setState({ status: 'signedIn', token: 't', user });
  render(<Settings />);
  expect(screen.getByText('Your invite link')).toBeOnTheScreen();
  // The invite link has to go as soon as the account arrives, without a new render by the test.
  await act(async () => useAccount.setState({ account }));
  expect(screen.queryByText('Your invite link')).toBeNull();
  expect(screen.queryByText('Show glows')).toBeNull();
  // A phone's keyboard shortcuts are those of a tablet.
  expect(screen.queryByText('Keyboard shortcuts')).toBeNull();

  // No privacy settings have been loaded, so a press must not make any up.
  fireEvent.press(screen.getByText('Read receipts'));
  expect(usePrivacy.getState()).toEqual({});
});

test('notifications follow what the phone and an older server know', async () => {
  const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue();
  // Without `onlineAlertsMode` there is a plain switch; once the mode is set below, radio buttons
  // take its place.
  usePrivacy.setState({ onlineAlerts: false });
  usePhonePrefs.setState({ notifications: false, preview: true });
  render(<NotificationSettings />);
  expect(screen.getByRole('switch', { name: 'Friends coming online' })).not.toBeChecked();
  // Notifications are off on this phone, so the press must leave the preview as it was.
  fireEvent.press(screen.getByRole('switch', { name: 'Show message preview' }));
  expect(usePhonePrefs.getState().preview).toBe(true);
  fireEvent.press(await screen.findByText('Open Android notification settings'));
  // Lets the promises that the press started finish inside `act`.
  await act(async () => {});
  expect(openSettings).toHaveBeenCalled();

  await act(async () => usePrivacy.setState({ onlineAlertsMode: 'all' }));
  expect(screen.getByRole('radio', { name: 'All friends' })).toBeChecked();
  expect(screen.queryByText(/^Tap the bell/)).toBeNull();
});
