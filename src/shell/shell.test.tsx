/*
 * Tests parts of the shell mostly by rendering them and pressing what a user sees: the error
 * boundary and its report, the first login screen, a sheet that gives way to a link, the photo
 * cropper during a call, and the place names for error reports. Error reporting is mocked for the
 * whole module; the call store is set directly.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Linking, Text } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import { reportError } from '@/core/device/errorReports';
import { DialogHost } from '@/ui/DialogHost';
import { ErrorBoundary } from '@/ui/ErrorBoundary';
import { LayerRoot } from '@/ui/layers';
import { chooseFrom } from '@/ui/overlays';
import { cropSquare } from '@/ui/photos/cropSquare';
import { PhotoCropperHost } from './PhotoCropperHost';
import { Login } from './signIn/Login';
import { placeOf, start } from './startUp';

jest.mock('@/core/device/errorReports', () => ({ reportError: jest.fn() }));

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

/**
 * Decides whether Screen throws. The first test clears it before "Try again", so that the second
 * attempt can succeed.
 */
let broken = true;

function Screen() {
  if (broken) throw new TypeError('no such chat');
  return <Text>Hello</Text>;
}

test('a screen that cannot be drawn is reported once, and can be tried again', () => {
  // React logs errors that a boundary catches, which would fill the test output.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  render(
    <ErrorBoundary bg="#fff">
      <Screen />
    </ErrorBoundary>,
  );
  expect(screen.getByRole('header', { name: 'Something went wrong' })).toBeTruthy();
  expect(reportError).toHaveBeenCalledTimes(1);
  // The stack is the component stack, then a line of dashes, then the error's own stack. The `s`
  // flag lets the dot run across line breaks.
  expect(reportError).toHaveBeenCalledWith(
    { message: 'no such chat', stack: expect.stringMatching(/Screen.*\n---\nTypeError: no such chat/s) },
    'screen',
  );
  broken = false;
  press('Try again');
  expect(screen.getByText('Hello')).toBeTruthy();
});

test('the first screen opens on a phone', () => {
  render(<Login />);
  press('Log in');
  expect(screen.getByText('Enter your username or email and password.')).toBeTruthy();
});

test('a sheet makes room for what a tapped notification opens', async () => {
  // Spied on before start(), because the recorded calls are how the test gets at the url listener.
  const hear = jest.spyOn(Linking, 'addEventListener');
  start();
  render(
    <LayerRoot>
      <DialogHost />
    </LayerRoot>,
  );
  let chosen: Promise<unknown> = Promise.resolve();
  act(() => {
    chosen = chooseFrom([{ key: 'file', label: 'File' }], 'Send');
  });
  expect(screen.getByText('File')).toBeTruthy();
  // Plays the platform's part by calling that listener by hand. The sheet's promise then has to
  // resolve to null, as nothing was chosen.
  act(() => hear.mock.calls.find(([event]) => event === 'url')?.[1]({ url: 'quivel://chat/a' }));
  expect(await chosen).toBe(null);
});

test('whoever chooses a part of a photo during a call can end the call there', () => {
  useCall.setState({ chatId: 'theo' });
  render(
    <LayerRoot>
      <PhotoCropperHost />
    </LayerRoot>,
  );
  act(() => void cropSquare('me.jpg', 600, 400, 1 / 2));
  expect(screen.getByRole('button', { name: 'Choose' })).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Hang up' })).toBeTruthy();
  // The call ends while the cropper is still open, and the button has to go with it.
  act(() => useCall.setState({ chatId: null }));
  expect(screen.queryByRole('button', { name: 'Hang up' })).toBeNull();
});

// Ids and codes become placeholders, fixed paths stay as they are, and an empty path gives 'app'.
test.each([
  ['/chat/123e4567-e89b-42d3-a456-426614174000', '/chat/:id'],
  ['/qr-login/AbCdEfGhIjKlMnOpQrSt_-', '/qr-login/:code'],
  ['/i/maya-AbCd12', '/i/:code'],
  ['/settings/account', '/settings/account'],
  ['', 'app'],
])('an error at %s is reported from %s', (path, place) => expect(placeOf(path)).toBe(place));
