/*
 * Renders the overlay with the platform mocked and drives it through the call store and the
 * captured foreground listener. The mocks write what the card asks of the phone into two arrays,
 * whose order the tests compare. Those arrays and the store outlive a single test, so each test
 * has to leave behind what the next one expects.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { LayerRoot } from '@/ui/layers';
import { call as palette } from '@/ui/theme';
import { CallOverlay } from './CallOverlay';
import { useCall } from './engine/useCall';
// Loaded when it's needed, which takes a while here.
import './IncomingCard';

/**
 * Holds 'call' for each showCall and a boolean for each showOverLockScreen. Jest lifts the mock
 * factories above the imports and lets them refer to outer variables only if their names begin
 * with "mock".
 */
const mockOverLock: (boolean | 'call')[] = [];
const mockAsked: unknown[] = [];
/**
 * The card's own listener, caught as it subscribes, so that a test can send the app to the back
 * and to the front again.
 */
let mockPlace: (front: boolean) => void;

jest.mock('@/platform/foreground', () => ({
  inForeground: () => true,
  onForegroundChange(listener: typeof mockPlace) {
    mockPlace = listener;
    return () => {};
  },
}));

jest.mock('@/platform/nativeModule', () => ({
  nativeModule: {
    addListener: () => ({ remove: () => {} }),
    showOverLockScreen: (on: boolean) => mockOverLock.push(on),
    isLocked: () => true,
    showCall: () => mockOverLock.push('call'),
    cancelCallNotification: () => mockAsked.push('shown here'),
    ringOutside: () => mockAsked.push('rings outside'),
    keepScreenOn: (on: boolean) => mockAsked.push(on ? 'bright' : 'dark'),
    endCallKitCall: () => {},
  },
}));

/**
 * Puts a new call straight into the store, with the name as its id, so another name mounts another
 * card.
 */
const ring = (name: string) => {
  const caller = { id: name, username: name, displayName: name, avatarVersion: null };
  const call = {
    id: name,
    conversationId: name,
    callerId: name,
    video: false,
    status: 'ringing' as const,
    members: [],
    createdAt: new Date().toISOString(),
  };
  return act(async () => useCall.setState({ incoming: { call, caller } }));
};

test('a locked phone shows nothing but the call, also when a second one rings in place of the first', async () => {
  render(
    <LayerRoot>
      <CallOverlay />
    </LayerRoot>,
  );
  await ring('Theo');
  expect(await screen.findByText('Theo')).toBeTruthy();
  await ring('Noor');
  expect(screen.getByText('Noor')).toBeTruthy();
  // No false stands between the two, since the first card finds the second call in the store as it
  // leaves. The splice also empties the array, so that the check below sees only what follows.
  expect(mockOverLock.splice(0)).toEqual(['call', 'call']);
  expect(JSON.stringify(screen.toJSON())).toContain(`"backgroundColor":"${palette.bg}"`);
  await act(async () => useCall.setState({ incoming: null }));
  expect(mockOverLock).toEqual([false]);
  // Drops what this test gathered, as the next one compares the whole array.
  mockAsked.length = 0;
});

test('the phone stays bright while it rings, and rings outside the app as long as that is left', async () => {
  render(
    <LayerRoot>
      <CallOverlay />
    </LayerRoot>,
  );
  await ring('Theo');
  await screen.findByText('Theo');
  mockPlace(false);
  await act(async () => mockPlace(true));
  await act(async () => useCall.setState({ incoming: null }));
  expect(mockAsked).toEqual(['bright', 'rings outside', 'shown here', 'dark']);
});

test('whoever was typing as it came presses nothing on it', async () => {
  render(
    <LayerRoot>
      <CallOverlay />
    </LayerRoot>,
  );
  await ring('Theo');
  const decline = await screen.findByLabelText('Decline');
  // Comes before the card has been there for its 600 ms, so the call has to survive it.
  fireEvent.press(decline);
  expect(useCall.getState().incoming).not.toBeNull();
  // Presses again and again until the card takes it.
  await waitFor(() => {
    fireEvent.press(decline);
    expect(useCall.getState().incoming).toBeNull();
  });
});
