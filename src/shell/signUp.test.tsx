/*
 * Renders the sign-up form and the welcome flow with the router mocked, and checks what a user
 * would see on a phone. The second test drives the flow through the session, welcome and call
 * stores. Its steps build on each other, so their order matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import type { SessionUser } from '@/core/records';
import { useSession } from '@/core/session';
import { useWelcome } from '@/core/welcome';
import { LayerRoot } from '@/ui/layers';
import { Register } from './signIn/Register';
import { WelcomeFlowHost } from './welcome/WelcomeFlowHost';

jest.mock('expo-router', () => ({
  useLocalSearchParams: () => ({ friend: 'nobody' }),
  usePathname: () => '/',
  router: {},
}));

// Timers stand still unless a test moves them on.
beforeEach(() => jest.useFakeTimers());

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

// Pressing the button on an untouched form must show several problems together, not just the
// first.
test('sign-up opens on a phone, and names everything that is missing at once', () => {
  render(<Register />);
  press('Create account');
  for (const problem of ['Enter your email address.', 'Enter your birthday.', 'Enter a display name.']) {
    expect(screen.getByText(problem)).toBeTruthy();
  }
});

test('the first steps open on a phone, one at a time, but not for an account that a family manages', async () => {
  // The cast allows a user with only the fields that matter here. `restricted` keeps the flow
  // closed at first.
  const pip = { id: 'pip', username: 'pip', displayName: 'Pip', restricted: true } as SessionUser;
  useSession.setState({ user: pip });
  useWelcome.setState({ userId: 'pip' });
  render(
    <LayerRoot>
      <WelcomeFlowHost />
    </LayerRoot>,
  );
  expect(screen.queryByText('Welcome to Quivel, Pip!')).toBeNull();
  // Lifting the restriction on the same user is enough to open the flow, without mounting it
  // again.
  await act(async () => useSession.setState({ user: { ...pip, restricted: false } }));
  expect(screen.getByText('Welcome to Quivel, Pip!')).toBeTruthy();

  // A friend who calls at once is answered on the call's own screen.
  const status = 'What are you up to? (optional)';
  fireEvent.changeText(screen.getByLabelText(status), 'Settling in');
  await act(async () => useCall.setState({ chatId: 'theo' }));
  expect(screen.queryByText('Welcome to Quivel, Pip!')).toBeNull();
  await act(async () => useCall.setState({ chatId: null }));
  // The call hid the flow, but what was typed before it must still be there afterwards.
  expect(screen.getByLabelText(status).props.value).toBe('Settling in');
  press('Next');
  expect(screen.getByRole('radio', { name: 'Dark' })).toBeTruthy();
  press('Next');
  expect(screen.getByLabelText('Their username')).toBeTruthy();
  // On this small phone with large texts, its button would be behind the keyboard.
  expect(screen.getByText('Find your friends')).toBeTruthy();
  const endCoordinates = { screenY: 342, height: 250 };
  // Fakes the keyboard's event, with its top edge at 342. The heading must then give up its room.
  act(() => DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates }));
  expect(screen.queryByText('Find your friends')).toBeNull();
});
